import { DAY } from '@/core/storage'
import { beijingMoment, withoutSeconds } from '@/core/time'
import type { StoreType } from '../brands/records'

/** The viewing of finished photos with a retoucher, in a store or online. */
export interface LookPhotoAppointment {
  /** When the customer was told that the photos are ready. */
  noticeTime?: string
  estimateTime?: string
  /** The booked time has passed. */
  isOverNum?: boolean
  isOnlineLookPhoto?: boolean
  /** With this many photos, only the store can change the time. */
  isBigOrder?: boolean
  templateDomain?: string
  photoList?: { path: string }[]
  /** Undefined until a time in a store is booked. */
  appointmentInfo?: LookPhotoAppointmentDetail
  /** For other programs that read the saved state. In the app, use `appointmentInfo`. */
  hasAppointmentLookPhotoInfo?: boolean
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
  /** [longitude, latitude], or empty. */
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
  const appointmentInfo = booked?.lookPhotoReserveTime ? handleLookPhotoDetail(booked) : undefined
  return {
    noticeTime: reply.lookPhotoNoticeTime,
    estimateTime: reply.lookPhotoEstimateTime,
    isOverNum: reply.isOverLookPhotoTime,
    isOnlineLookPhoto: reply.isOnlineLookPhoto,
    isBigOrder: reply.isBigOrder,
    templateDomain: reply.templateDomain,
    photoList: reply.cloudCompletePhotos,
    appointmentInfo,
    hasAppointmentLookPhotoInfo: !!appointmentInfo,
  }
}

/** The viewing after a time was booked, or cancelled. */
export const withBooking = (
  viewing: LookPhotoAppointment,
  appointmentInfo?: LookPhotoAppointmentDetail,
): LookPhotoAppointment => ({
  ...viewing,
  appointmentInfo,
  hasAppointmentLookPhotoInfo: !!appointmentInfo,
  isOverNum: false,
})

export const handleLookPhotoDetail = (reply: LookPhotoDetailReply): LookPhotoAppointmentDetail => ({
  startTime: withoutSeconds(reply.lookPhotoReserveTime),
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

/** Splits "lng,lat". Empty without a location. */
export const placeOf = (location?: string) => (location ? location.split(',') : [])

/** Days after the notice until the order is closed. */
const DAYS_TO_VIEW = 37

export const isTooLateToView = ({ noticeTime }: LookPhotoAppointment, now: number) =>
  !!noticeTime && beijingMoment(noticeTime) + DAYS_TO_VIEW * DAY < now
