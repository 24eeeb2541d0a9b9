import { get, post } from '@/core/request'
import type { Appeal, CarrierMaterial, OrderMaterial, PhoneState } from './records'

const USER = '/bsc-support/user'

export const checkPhoneCode = (code: string, phone: string) =>
  post<void>(`${USER}/checkPhoneCode`, { code, phone })
export const checkPhonePassword = (password: string, phone: string) =>
  post<boolean | undefined>(`${USER}/checkPhonePassword`, { password, phone })
/** `type`: the old number was confirmed by SMS (1) or password (2). */
export const changePhone = (change: { code: string; newPhone: string; oldPhone: string; type: 1 | 2 }) =>
  post<void>(`${USER}/changePhoneToNew`, change)

/** For the current number of an account. */
export const phoneState = (phone: string) => get<PhoneState>(`${USER}/phoneState`, { phone, type: 2 })
/** Refuses with `PHONE_IS_REGISTERED` when an account has the number. */
export const checkNewPhone = (phone: string) => get<void>(`${USER}/phoneState`, { phone, type: 1 })

export const rebindAppeal = (appeal: {
  oldPhone: string
  newPhone: string
  reviewMaterial: OrderMaterial | CarrierMaterial
}) => post<void>(`${USER}/createAccountAudit`, appeal)
export const getRebindAppealDetail = (accountAuditNo: string) =>
  get<Appeal | undefined>(`${USER}/getAuditDetailByAccountAuditNo`, { accountAuditNo })
