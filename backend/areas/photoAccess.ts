import type { PhotoReply } from '../../src/studio/photo/records'
import type { Chain } from '../data'
import type { Order, OrderPhoto } from '../data/orders'
import { PICTURES } from '../data/pictures'
import { type Call, customerOf, Refusal } from '../reply'

/** The folder of finished photos. The app derives the addresses of compressed copies from it. */
export const PHOTO_DOMAIN = `${PICTURES}/upload/`

export const toPhotoReply = ({ photoId, path, skuId, sizeData, isRetake }: OrderPhoto): PhotoReply => ({
  photoVersionId: photoId,
  path: path.slice(1),
  productId: skuId,
  isRetakePhoto: isRetake,
  sizeData,
})

/** For the owner all photos of a finished order, for friends the photos they have saved, for others none. */
export function photosFor(chain: Chain, userId: number, order: Order) {
  if (order.userId === userId) return order.status === 'finished' ? order.photos : []
  const saved = chain.shares
    .filter(({ savedBy }) => savedBy.includes(userId))
    .flatMap(share => share.photoIds)
  return order.photos.filter(({ photoId }) => saved.includes(photoId))
}

/** The order of the call with the photos that the caller may see. */
export function requestedPhotos(call: Call) {
  const { userId } = customerOf(call)
  const order = call.chain.orders.find(({ orderNo }) => orderNo === call.data.orderNum)
  const photos = order ? photosFor(call.chain, userId, order) : []
  const isOwn = order?.userId === userId
  if (!order || (!isOwn && !photos.length)) throw new Refusal('没有找到这个订单')
  if (order.status !== 'finished') throw new Refusal('照片还没有完成')
  return { order, photos, isOwn }
}
