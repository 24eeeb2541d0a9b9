import { beijingMoment } from '../../src/core/time'
import type { LookPhotoDetailReply, LookPhotoReply } from '../../src/studio/order/lookPhoto'
import type { Chain } from '.'
import type { Order } from './orders'
import type { Viewing } from './orderTraits'
import { PICTURES } from './pictures'
import { HOUR, timeText } from './times'

const clockAt = (moment: number) => timeText(moment).slice(11)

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
    appointmentStartTime: clockAt(beijingMoment(booked.time)),
    appointmentEndTime: clockAt(beijingMoment(booked.time) + HOUR),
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
      status === 'working' && !!viewing.booked && Date.now() >= beijingMoment(viewing.booked.time) + HOUR,
    appointmentLookPhotoInfo: viewing.booked && toViewingDetail(chain, viewing.booked),
    templateDomain: PICTURES,
    cloudCompletePhotos: photos.map(({ path }) => ({ path })),
  }
