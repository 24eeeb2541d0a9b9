import type { OrderPhotosReply } from '../../src/studio/photo/records'
import { PICTURES } from '../data/pictures'
import { templatesFor } from '../data/posters'
import type { Replies } from '../reply'
import { storeBy } from './city'
import { askedPhotos, PHOTO_DOMAIN, toPhotoReply } from './photoAccess'

export const photos: Replies = {
  'GET /appointment_platform/order/order/photo': (call): OrderPhotosReply => {
    const { order, photos, isOwn } = askedPhotos(call)
    const { isShare, takePhotoType = 0, canModify } = order.delivery ?? {}
    return {
      photo: photos.map(toPhotoReply),
      domain: PHOTO_DOMAIN,
      templates: Object.fromEntries(photos.map(({ skuId }) => [skuId, { template: templatesFor(skuId) }])),
      templateDomain: `${PICTURES}/`,
      ...(isOwn && {
        isShare,
        storePhone: storeBy(call.chain, order.storeId).storePhone,
        takePhotoType,
        takePhotoNum: `QP${order.orderId}`,
        watchPicOrderNum: `KP${order.orderId}`,
        photoUpdateButtonActionType: canModify ? 'contact_store' : undefined,
      }),
    }
  },

  // the news is told once
  'GET /appointment_platform/order/order/is_show_cp_member_layer': call => {
    const { order, isOwn } = askedPhotos(call)
    if (!isOwn || !order.delivery?.coupleNews) return false
    order.delivery.coupleNews = false
    return true
  },
}
