import dayjs from 'dayjs'
import type { LookPhotoDetailReply, LookPhotoReply } from '../../src/studio/order/lookPhoto'
import type { Chain } from '.'
import type { Order } from './orders'
import { PICTURES } from './pictures'

/** What an order keeps of its appointments beside the time of the shoot. */
export interface Appointments {
  /** How often its time has been changed. */
  moves?: number
  /** It has a workday price, and cannot move to another kind of day. */
  hasWorkdayPrice?: boolean
  keepsStore?: boolean
  /** The appointment activity that its time belongs to. */
  activityId?: number
  /** From the moment in which its photos are ready. */
  viewing?: Viewing
}

export interface Viewing {
  noticeTime: string
  isOnline?: boolean
  isBig?: boolean
  booked?: { storeId: number; time: string }
}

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
