import { afterEach, expect, test, vi } from 'vitest'
import { notices } from '../notices'
import { requestPermission } from './permissions'
import { pickImage } from './pickImage'
import { PHOTO_TEXTS, savePicture } from './pictures'

const PERMISSION = 'android.permission.READ_EXTERNAL_STORAGE'

/** An Android phone whose customer confirms the app's own dialogs. */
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
  notices.toast = null
})

test.each([
  [null, true, true, 'true', '照片保存成功'],
  ['false', true, true, 'true', '照片保存成功'],
  ['true', true, false, 'true', undefined],
  [null, false, true, 'false', undefined],
])(
  'saving on Android after the earlier answer %s (customer agrees: %s, system grants: %s)',
  async (earlier, agrees, grants, kept, text) => {
    if (earlier) localStorage.setItem(PERMISSION, earlier)
    let granted = false
    phone({
      confirm: async () => Number(agrees),
      async requestPermission() {
        await new Promise(resolve => setTimeout(resolve))
        return (granted = grants)
      },
      saveToAlbum: async () => {
        if (!granted) throw new Error('no permission')
      },
    })
    const result = await savePicture({ address: '/photo.jpg', name: 'photo.jpg' }, PHOTO_TEXTS)
    expect(result).toEqual(text && {})
    expect(notices.toast?.text).toBe(text)
    expect(localStorage.getItem(PERMISSION)).toBe(kept)
  },
)

test.each([
  [1, 1, [[false]]],
  [9, 1, [[true]]],
  [9, 0, []],
])(
  'picking %i pictures after a tap on button %i calls the gallery with %j',
  async (count, button, openings) => {
    const pickFromGallery = vi.fn(async () => ['picked'])
    phone({ confirm: async () => button, pickFromGallery })
    expect(await pickImage({ count })).toEqual(button ? ['picked'] : [])
    expect(pickFromGallery.mock.calls).toEqual(openings)
  },
)

test('a denied permission rejects, and offers the settings if there is a text for it', async () => {
  await expect(requestPermission('Camera')).rejects.toThrow('not ready')

  const { run } = phone({ askFor: async (name: string) => (name === 'LOCATION' ? 'authorized' : 'denied') })
  expect(await requestPermission('Geolocation')).toBe('authorized')
  await expect(requestPermission('Record')).rejects.toThrow('denied')
  expect(run).not.toHaveBeenCalled()
  await expect(requestPermission('Camera')).rejects.toThrow('denied')
  expect(run.mock.calls).toEqual([[expect.stringContaining('无法使用相机')]])
})
