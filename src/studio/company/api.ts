import { get, post } from '@/core/request'
import type { CompanyBenefit } from './records'
import type { ShootRequest } from './shootRequest'

/** Calls for customers whose company has booked for them. */
const CUSTOMER = '/business/customer'

export const getEmailCodeApi = (email: string) =>
  get<void>('/notify/getEmailCode', { email, type: 'kvn-email-code' }, { once: true })
export const bindCompanyCheckCodeApi = (params: {
  account: string
  code: string
  type: string
  orderNum: string
}) => {
  const { orderNum, ...rest } = params
  return post<void>(`${CUSTOMER}/account/check_code`, { ...rest, order_no: orderNum })
}
export const isBindCheckApi = (orderNum: string) =>
  get<boolean>(`${CUSTOMER}/account/is_checked`, { order_no: orderNum })
export const getBusinessPreApi = (orderNum: string) =>
  get<CompanyBenefit[] | null>(`${CUSTOMER}/preferential`, { order_no: orderNum }, { keepNulls: true }).then(
    list => (list ?? []).filter(Boolean),
  )
export const receiveBusinessPreApi = ({ orderNum, item }: { orderNum: string; item: CompanyBenefit[] }) =>
  post<void>(`${CUSTOMER}/preferential/receive`, { order_no: orderNum, items: item })

const SHOOT = '/appointment_platform/company_shoot/company_shoot'

/** Whether the customer sent a request in the last seven days. */
export const getSevenDaySubmitStateApi = (uniqueId: number) =>
  get<boolean>(`${SHOOT}/check_is_submit_shoot_requirement`, { uniqueId })
export const addShootRequirementApi = (request: ShootRequest & { uniqueId: number }) =>
  post<boolean>(`${SHOOT}/add_company_shoot_requirement`, request)
