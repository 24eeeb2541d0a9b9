import { uniq } from 'es-toolkit'
import { emptyForm, type PostPhoto, type PublishForm } from '@/studio/community/records'

export const MOST_PHOTOS = 9
export const NEEDS_ORDER_PHOTO = '请至少发布1张青禾映照片'

export const isEdit = ({ onum, type }: PublishForm) => !!onum && type > 1

export const orderPhotosOf = ({ imgList }: PublishForm) => imgList.filter(photo => photo.isCustomerPhoto)

export const productsOf = (form: PublishForm) =>
  uniq(orderPhotosOf(form).flatMap(photo => photo.productFullName ?? []))

const editedFields = ({ title, content, imgList }: PublishForm) =>
  JSON.stringify([title, content, imgList.map(({ path }) => path)])

/** Whether the customer has changed text or photos. */
export const hasChanges = (form: PublishForm, before = emptyForm()) =>
  editedFields(form) !== editedFields(before)

/** The message for the first invalid field. */
export function problemOf(form: PublishForm) {
  if (!orderPhotosOf(form).length) return NEEDS_ORDER_PHOTO
  if (form.imgList.length > MOST_PHOTOS) return '当前照片张数超过限制请删除后重新发布'
  if (!form.content) return 'Oh，请输入文字再点击发布吧'
  if (!form.tagList.length) return '请选择一个时刻，这样能够让更多人发现哦'
}

/** Changes the photos, and removes tags without a photo. A new post without photos also loses its order. */
export function withPhotos(form: PublishForm, imgList: PostPhoto[]): PublishForm {
  const tagList = form.tagList.filter(({ id }) => imgList.some(({ tagIds }) => tagIds.includes(id)))
  const next = { ...form, imgList, tagList }
  if (isEdit(form)) return next
  return orderPhotosOf(next).length ? { ...next, type: 1 } : { ...next, onum: '', type: 0 }
}

export const withoutPhoto = (form: PublishForm, index: number) =>
  withPhotos(
    form,
    form.imgList.filter((_, at) => at !== index),
  )

export function withPhotoMoved(form: PublishForm, oldPosition: number, newPosition: number) {
  const photos = [...form.imgList]
  photos.splice(newPosition, 0, ...photos.splice(oldPosition, 1))
  return withPhotos(form, photos)
}
