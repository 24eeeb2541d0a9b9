import { randomUUID } from 'node:crypto'
import { orderBy, partition } from 'es-toolkit'
import type { AlbumEntryReply, AlbumReply, ShareRecordReply } from '../../src/studio/photo/records'
import type { Share } from '../data/shares'
import { type Call, customerIfLoggedIn, customerOf, Refusal, type Replies } from '../reply'
import { storeBy } from './city'
import { PHOTO_DOMAIN, photosFor, requestedPhotos, toPhotoReply } from './photoAccess'

const ALBUM = '/appointment_platform/user/photo_album'

export const album: Replies = {
  // A page holds `pageSize` own orders and the shared ones of the same period.
  [`GET ${ALBUM}/list`]: (call): AlbumReply => {
    const entries = entriesOf(call)
    const [own, shared] = partition(entries, isOwn)
    const { lastOrderReserveTime: cursor, pageSize } = call.data
    const rest = entries.filter(({ reserveTime }) => !cursor || reserveTime! < cursor)
    const lastOwn = rest.filter(isOwn).slice(0, Number(pageSize)).at(-1)
    return {
      data: rest.slice(0, lastOwn ? rest.indexOf(lastOwn) + 1 : Number(pageSize)),
      domain: PHOTO_DOMAIN,
      total: own.length,
      earliestShareOrderTime: shared.at(-1)?.reserveTime,
    }
  },

  [`POST ${ALBUM}/create_share_record`]: call => {
    const { order, photos } = requestedPhotos(call)
    const wanted = (call.data.photos as { photoId: number }[]).map(({ photoId }) => photoId)
    const photoIds = photos
      .filter(photo => wanted.includes(photo.photoId) && !photo.isRetake)
      .map(p => p.photoId)
    if (!photoIds.length) throw new Refusal('请选择要共享的照片')
    const share = { id: randomUUID(), userId: customerOf(call).userId, orderNo: order.orderNo, photoIds }
    call.chain.shares.push({ ...share, ...audienceOf(call), savedBy: [] })
    return { shareRecordId: share.id }
  },

  [`POST ${ALBUM}/update_share_record`]: call => {
    const { share } = requestedShare(call)
    if (share.userId !== customerOf(call).userId) throw new Refusal('只能修改自己的共享')
    Object.assign(share, audienceOf(call))
  },

  [`GET ${ALBUM}/share_record_detail`]: (call): ShareRecordReply => {
    const { share, order } = requestedShare(call)
    const sharer = call.chain.customers.find(({ userId }) => userId === share.userId)
    const downloadFlag = downloadFlagOf(call, share)
    const record = { shareType: share.type, domain: PHOTO_DOMAIN, downloadFlag }
    if (!downloadFlag) return { ...record, orderNum: '' }
    return {
      ...record,
      orderUserId: String(share.userId),
      orderNum: order.orderNo,
      userName: sharer?.profile.name,
      userIcon: sharer?.profile.headSculpture,
      photos: order.photos.filter(({ photoId }) => share.photoIds.includes(photoId)).map(toPhotoReply),
      reserveTime: order.reserveTime,
    }
  },

  [`POST ${ALBUM}/save_share_photos`]: call => {
    const { userId } = customerOf(call)
    const { share, order } = requestedShare(call)
    if ([share.userId, order.userId].includes(userId)) throw new Refusal('自己分享的照片不能保存')
    if (!downloadFlagOf(call, share)) throw new Refusal('照片仅指定用户可见')
    if (!share.savedBy.includes(userId)) share.savedBy.push(userId)
    return { photoCount: share.photoIds.length }
  },

  [`POST ${ALBUM}/delete_share_photo`]: call => {
    const { userId } = customerOf(call)
    const saved = call.chain.shares.filter(
      ({ orderNo, savedBy }) => orderNo === call.data.orderNum && savedBy.includes(userId),
    )
    for (const share of saved) share.savedBy = share.savedBy.filter(other => other !== userId)
    return saved.length > 0
  },
}

const isOwn = ({ orderFrom }: AlbumEntryReply) => orderFrom === 'own'

function entriesOf(call: Call) {
  const { chain } = call
  const { userId } = customerOf(call)
  return orderBy(chain.orders, ['reserveTime'], ['desc']).flatMap((order): AlbumEntryReply[] => {
    const photos = photosFor(chain, userId, order).filter(({ isRetake }) => !isRetake)
    if (!photos.length) return []
    const entry = {
      orderNum: order.orderNo,
      reserveTime: order.reserveTime,
      module: storeBy(chain, order.storeId).storeType,
      storeId: order.storeId,
      photos: photos.map(toPhotoReply),
    }
    return order.userId === userId
      ? [{ ...entry, orderFrom: 'own', isShare: order.delivery?.isShare }]
      : [{ ...entry, orderFrom: 'share', shareUserId: String(order.userId) }]
  })
}

const audienceOf = ({ data }: Call): Pick<Share, 'type' | 'phones'> => ({
  type: data.shareType,
  phones: data.whitePhones ?? [],
})

function requestedShare({ chain, data }: Call) {
  const share = chain.shares.find(({ id }) => id === data.shareRecordId)
  const order = chain.orders.find(({ orderNo }) => orderNo === share?.orderNo)
  if (!share || !order) throw new Refusal('共享的照片不存在')
  return { share, order }
}

/** 0: no access, 1: can be saved, 2: saved. Also answers visitors without a login. */
function downloadFlagOf(call: Call, share: Share) {
  const viewer = customerIfLoggedIn(call)
  if (viewer && share.savedBy.includes(viewer.userId)) return 2
  const isInvited = viewer && (viewer.userId === share.userId || share.phones.includes(viewer.profile.phone))
  return share.type === 'normal' || isInvited ? 1 : 0
}
