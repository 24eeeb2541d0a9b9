import { expect, it } from 'vitest'
import { emptyForm, type PostPhoto, type PublishForm } from '@/studio/community/records'
import { problemOf, withoutPhoto, withPhotoMoved } from './draft'

const photo = (photoId: number, tagIds = [1], isCustomerPhoto = true) =>
  ({ photoId, tagIds, isCustomerPhoto }) as PostPhoto
const tags = (...ids: number[]) => ids.map(id => ({ id, name: '' }))
const form = (more: Partial<PublishForm>): PublishForm => ({
  ...emptyForm(),
  onum: 'A',
  type: 1,
  content: '好看',
  imgList: [photo(1)],
  tagList: tags(1),
  ...more,
})

it.each<[string, Partial<PublishForm>, string | undefined]>([
  ['only spaces as text', { content: ' ' }, undefined],
  ['nine photos', { imgList: Array(9).fill(photo(1)) }, undefined],
  ['nothing at all', emptyForm(), '请至少发布1张青禾映照片'],
  ['no photo of an order', { imgList: [photo(1, [1], false)] }, '请至少发布1张青禾映照片'],
  [
    'ten photos and no text',
    { imgList: Array(10).fill(photo(1)), content: '' },
    '当前照片张数超过限制请删除后重新发布',
  ],
  ['no text and no tag', { content: '', tagList: [] }, 'Oh，请输入文字再点击发布吧'],
  ['no tag', { tagList: [] }, '请选择一个时刻，这样能够让更多人发现哦'],
])('the message for a form with %s', (_, fields, problem) => expect(problemOf(form(fields))).toBe(problem))

it('the tags are those of the photos, and keep their order', () => {
  const three = form({ imgList: [photo(1, [1, 2]), photo(2, [3]), photo(3, [2])], tagList: tags(3, 1, 2) })
  expect(withoutPhoto(three, 0).tagList).toEqual(tags(3, 2))
  expect(withPhotoMoved(three, 0, 2)).toMatchObject({
    imgList: [{ photoId: 2 }, { photoId: 3 }, { photoId: 1 }],
    tagList: tags(3, 1, 2),
  })
})

it.each([
  [1, { onum: '', type: 0, tagList: [] }],
  [99, { onum: 'A', type: 99, tagList: [] }],
] as const)('a form of type %i after its last photo is removed', (type, left) =>
  expect(withoutPhoto(form({ type }), 0)).toMatchObject(left),
)
