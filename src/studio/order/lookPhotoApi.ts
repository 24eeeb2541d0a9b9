import { get, post } from '@/core/request'
import {
  handleLookPhotoAppointment,
  handleLookPhotoDetail,
  type LookPhotoDetailReply,
  type LookPhotoReply,
} from './lookPhoto'

// The calls around the visit at which the photos of an order are looked at.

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

export const setLookPhotoAppointment = (params: ViewingChoice) =>
  post<LookPhotoDetailReply>(`${VIEWING}/appointment_look_photo_time`, params).then(handleLookPhotoDetail)
