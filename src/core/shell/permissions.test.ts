import { afterEach, expect, test, vi } from 'vitest'
import { notices } from '../notices'
import { requestPermission } from './permissions'
import { pickImage } from './pickImage'
import { savePicture } from './pictures'

/** An Android phone whose customer agrees to the app's own questions. */
function phone(more: object) {
  const run = vi.fn()
  vi.stubGlobal('$h5plus', {
    isAndroid: true,
    confirm: async () => 1,
    requestPermission: async () => true,
    launchView: { run },
    ...more,
  })
  return { run }
}

afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
})

test.each([
  ['undetermined', true, '获取权限成功，请再次点击保存'],
  ['undetermined', false, '照片保存失败'],
  ['authorized', true, '照片保存失败'],
])(
  'a save fails with the album %s, and the system then grants it (%s): "%s"',
  async (state, grants, text) => {
    phone({
      permissionState: async () => state,
      requestPermission: async () => grants,
      saveToAlbum: () => Promise.reject(new Error('fail')),
    })
    expect(await savePicture('/photo.jpg')).toBe(false)
    expect(notices.toast?.text).toBe(text)
  },
)

test.each([
  [1, 1, [[false]]],
  [9, 1, [[true]]],
  [9, 0, []],
])('picking %i pictures after button %i opens the gallery as %j', async (count, button, openings) => {
  const pickFromGallery = vi.fn(async () => ['picked'])
  phone({ confirm: async () => button, pickFromGallery })
  expect(await pickImage({ count })).toEqual(button ? ['picked'] : [])
  expect(pickFromGallery.mock.calls).toEqual(openings)
})

test('a permission that is off rejects, and shows the way to the settings where there is a text for it', async () => {
  await expect(requestPermission('Camera')).rejects.toThrow('not ready')

  const { run } = phone({ askFor: async (name: string) => (name === 'LOCATION' ? 'authorized' : 'denied') })
  expect(await requestPermission('Geolocation')).toBe('authorized')
  await expect(requestPermission('Record')).rejects.toThrow('denied')
  expect(run).not.toHaveBeenCalled()
  await expect(requestPermission('Camera')).rejects.toThrow('denied')
  expect(run.mock.calls).toEqual([[expect.stringContaining('无法使用相机')]])
})
