import { expect, test, vi } from 'vitest'
import { toOrderPhotos } from './records'
import { handlePhotoTemplate, type TemplateReply } from './templates'

const plain = { _id: 'a', template: '/a.png', imgWidth: '300', imgHeight: '400' }

test.each<[Partial<TemplateReply>, object]>([
  [
    {},
    { url: 'cdn/a.png', imgWidth: 300, imgToLeft: 0, editRow: 2, onlyHorizontal: false, onlyVertical: true },
  ],
  [{ imgWidth: 400 }, { onlyHorizontal: false, onlyVertical: false }],
  [
    { onlyHorizontal: 0, onlyVertical: 0 },
    { onlyHorizontal: true, onlyVertical: true },
  ],
  [{ onlyHorizontal: 1 }, { onlyHorizontal: true, onlyVertical: false }],
  [{ extend: '{"editRotate":"15","isEditTime":1}' }, { editRotate: 15, editTime: true }],
  [
    { bigScreen: -1, edit: '1' },
    { bigScreen: -1, editable: true },
  ],
])('a template with %j', (reply, template) => {
  expect(handlePhotoTemplate({ ...plain, ...reply }, 'cdn/')).toMatchObject(template)
})

test('a template with invalid JSON is left out, and the others are kept', () => {
  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  const template = [{ ...plain, _id: 'broken', extend: '{"editRotate":' }, plain]
  const { templateMap } = toOrderPhotos({ domain: '', templates: { 7: { template } } })
  expect(templateMap[7].map(({ id }) => id)).toEqual(['a'])
})
