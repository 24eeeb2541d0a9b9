import dayjs from 'dayjs'
import type { LookPhotoDetailReply, LookPhotoReply } from '../../src/studio/order/lookPhoto'
import type { Chain } from '.'
import type { Order } from './orders'
import type { Viewing } from './orderTraits'
import { PICTURES } from './pictures'

export const MOST_MOVES = 6

export function toViewingDetail(chain: Chain, booked: NonNullable<Viewing['booked']>): LookPhotoDetailReply {
  const store = chain.stores.find(({ storeId }) => storeId === booked.storeId)!
  const { storeId, storeName, storeType, storeCityId, storeLocation } = store
  return {
    storeId,
    storeName,
    storeType,
    storeCityId,
    storeLocation,
    phone: store.storePhone,
    address: store.storeAddress,
    lookPhotoReserveTime: booked.time,
    appointmentStartTime: dayjs(booked.time).format('HH:mm:ss'),
    appointmentEndTime: dayjs(booked.time).add(1, 'hour').format('HH:mm:ss'),
  }
}

export const toViewingReply = (
  chain: Chain,
  { viewing, photos, status }: Order,
): LookPhotoReply | undefined =>
  viewing && {
    lookPhotoNoticeTime: viewing.noticeTime,
    isOnlineLookPhoto: viewing.isOnline,
    isBigOrder: viewing.isBig,
    isOverLookPhotoTime:
      status === 'working' && !!viewing.booked && dayjs().diff(viewing.booked.time, 'hour') > 0,
    appointmentLookPhotoInfo: viewing.booked && toViewingDetail(chain, viewing.booked),
    templateDomain: PICTURES,
    cloudCompletePhotos: photos.map(({ path }) => ({ path })),
  }
