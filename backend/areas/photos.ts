import type { ActivityReply } from '../../src/studio/order/activities'
import type { OrderPhotosReply } from '../../src/studio/photo/records'
import type { Order } from '../data/orders'
import { PICTURES } from '../data/pictures'
import { templatesFor } from '../data/posters'
import type { Replies } from '../reply'
import { storeBy } from './city'
import { orderOf } from './ownOrders'
import { PHOTO_DOMAIN, requestedPhotos, toPhotoReply } from './photoAccess'

export const photos: Replies = {
  'GET /appointment_platform/order/order/photo': (call): OrderPhotosReply => {
    const { order, photos, isOwn } = requestedPhotos(call)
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

  // these choices appear in no reply, so they are not stored
  'POST /bsc-support/lookPhoto/photoEvaluate': call => !!orderOf(call),
  'POST /bsc-support/lookPhoto/saveLookPhotoType': call => !!orderOf(call),
  'POST /bsc-support/lookPhoto/takePhotoConfirm': call => !!orderOf(call),

  // shown once
  'GET /appointment_platform/order/order/is_show_cp_member_layer': call => {
    const { order, isOwn } = requestedPhotos(call)
    if (!isOwn || !order.delivery?.coupleNews) return false
    order.delivery.coupleNews = false
    return true
  },
}

/** One with a link, one without. */
const FLOATS: ActivityReply[] = [
  {
    activityType: 'invite',
    activityName: '邀请好友',
    element: {
      jumpType: 'redirect',
      content: '邀好友',
      img: `${PICTURES}/float/invite.png`,
      jumpUrl: '/crm-v2/',
    },
  },
  {
    activityType: 'print',
    activityName: '赠送冲印',
    element: { jumpType: 'show', content: '送冲印', img: `${PICTURES}/float/print.png` },
  },
]

export const floatsOf = ({ delivery }: Order) => (delivery?.hasFloats ? FLOATS : [])
