import { DAY } from '@/core/storage'
import { beijingMoment } from '@/core/time'
import type { StoreType } from '../brands/records'

/** Finished photos are looked at with a retoucher, in a store or online. This is how that stands. */
export interface LookPhotoAppointment {
  /** When the customer was told that the photos are ready. */
  noticeTime?: string
  estimateTime?: string
  /** The booked time has passed. */
  isOverNum?: boolean
  isOnlineLookPhoto?: boolean
  /** So many photos that only the store can change the time. */
  isBigOrder?: boolean
  templateDomain?: string
  photoList?: { path: string }[]
  /** None until a time in a store is booked. */
  appointmentInfo?: LookPhotoAppointmentDetail
  /** For outside readers of the saved state. The app itself asks for `appointmentInfo`. */
  readonly hasAppointmentLookPhotoInfo?: boolean
}

export interface LookPhotoAppointmentDetail {
  /** "2026-12-26 10:00" */
  startTime: string
  /** "10:00 - 11:30" */
  timeRange: string
  storeName: string
  storeType?: StoreType
  storePhone: string
  storeId: number
  storeCityId: number
  address: string
  /** Longitude and latitude, or nothing. */
  location: string[]
}

export interface LookPhotoReply {
  appointmentLookPhotoInfo?: LookPhotoDetailReply
  lookPhotoNoticeTime?: string
  lookPhotoEstimateTime?: string
  isOverLookPhotoTime?: boolean
  isOnlineLookPhoto?: boolean
  isBigOrder?: boolean
  templateDomain?: string
  cloudCompletePhotos?: { path: string }[]
}

export interface LookPhotoDetailReply {
  lookPhotoReserveTime: string
  appointmentStartTime?: string
  appointmentEndTime?: string
  storeName?: string
  storeType?: StoreType
  phone?: string
  storeId: number
  storeCityId: number
  address?: string
  storeLocation?: string
}

export function handleLookPhotoAppointment(reply: LookPhotoReply = {}): LookPhotoAppointment {
  const booked = reply.appointmentLookPhotoInfo
  return {
    noticeTime: reply.lookPhotoNoticeTime,
    estimateTime: reply.lookPhotoEstimateTime,
    isOverNum: reply.isOverLookPhotoTime,
    isOnlineLookPhoto: reply.isOnlineLookPhoto,
    isBigOrder: reply.isBigOrder,
    templateDomain: reply.templateDomain,
    photoList: reply.cloudCompletePhotos,
    appointmentInfo: booked?.lookPhotoReserveTime ? handleLookPhotoDetail(booked) : undefined,
    get hasAppointmentLookPhotoInfo() {
      return !!this.appointmentInfo
    },
  }
}

export const handleLookPhotoDetail = (reply: LookPhotoDetailReply): LookPhotoAppointmentDetail => ({
  startTime: reply.lookPhotoReserveTime.slice(0, 'YYYY-MM-DD HH:mm'.length),
  timeRange: [reply.appointmentStartTime, reply.appointmentEndTime]
    .map((time = '') => time.slice(0, 'HH:mm'.length))
    .join(' - '),
  storeName: reply.storeName || '-',
  storeType: reply.storeType,
  storePhone: reply.phone ?? '',
  storeId: reply.storeId,
  storeCityId: reply.storeCityId,
  address: reply.address ?? '',
  location: placeOf(reply.storeLocation),
})

/** "lng,lat" as a pair; nothing when there is no place. */
export const placeOf = (location?: string) => (location ? location.split(',') : [])

/** So long after the photos were announced, the order is closed. */
const DAYS_TO_VIEW = 37

export const isTooLateToView = ({ noticeTime }: LookPhotoAppointment, now: number) =>
  !!noticeTime && beijingMoment(noticeTime) + DAYS_TO_VIEW * DAY < now
