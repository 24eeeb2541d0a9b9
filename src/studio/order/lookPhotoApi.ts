import { get, post } from '@/core/request'
import {
  handleLookPhotoAppointment,
  handleLookPhotoDetail,
  type LookPhotoDetailReply,
  type LookPhotoReply,
} from './lookPhoto'

// Calls for the viewing of an order's photos.

const VIEWING = '/appointment_platform/appointment/appointment_look_photo'

export const queryLookPhotoAppointment = (params: { orderNum: string }) =>
  get<LookPhotoReply | undefined>(`${VIEWING}/appointment_look_photo_data`, params).then(
    handleLookPhotoAppointment,
  )

export interface ViewingChoice {
  orderNum: string
  appointmentTime: string
  storeId: number
}

/** The booked time, if the back end returns it. */
export const setLookPhotoAppointment = (params: ViewingChoice) =>
  post<LookPhotoDetailReply | undefined>(`${VIEWING}/appointment_look_photo_time`, params).then(
    reply => reply && handleLookPhotoDetail(reply),
  )

/** True when the time was cancelled. */
export const cancelLookPhotoAppointment = (params: { orderNum: string }) =>
  post<boolean | undefined>(`${VIEWING}/cancel_appointment_time`, params)

/** The ways to view the photos of a family order. */
export interface FamilyViewing {
  /** Hides the option of a video call. */
  hideLiveLookPhoto?: boolean
  jumpDTO?: { miniAppId: string; miniAppPath: string }
  storeInfo?: { wxGroupImg?: string }
}

export const getFamilyLookPhotoInfo = (params: { orderNo: string }) =>
  get<FamilyViewing | undefined>('/project_support_domain/order/order/look', params)

/** @unused */
export const postPhotoEvaluateApi = (params: { orderNum: string; photoScore: number }) =>
  post<void>('/bsc-support/lookPhoto/photoEvaluate', params)
/** @unused */
export const postSaveLookPhotoTypeApi = (params: { orderNum: string; lookPhotoType: string | number }) =>
  post<void>('/bsc-support/lookPhoto/saveLookPhotoType', params)
/** @unused */
export const postSaveTakePhotoTypeApi = (params: { orderNum: string; takePhotoType: string | number }) =>
  post<void>('/bsc-support/lookPhoto/takePhotoConfirm', params)
