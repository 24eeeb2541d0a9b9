import { get, post } from '@/core/request'
import type { Delivery, ExchangedWelfareReply, WelfareCardReply, WelfareDetailReply } from './records'

/** What members exchange for their points, and where it is sent. */
const WELFARE = '/project_crm/mobile/milestone_welfare'
const LOTTERY = '/project_crm/mobile/immediatelyLotteryActivity'

export const fetchMilestoneList = () =>
  get<{ data?: { id: number; name: string; welfare?: WelfareCardReply[] }[] }>(
    `${WELFARE}/all_milestone_welfare`,
  )
export const getWelfareBanners = () =>
  get<{ banners?: { img: string; redirectPath?: string }[] }>(`${WELFARE}/get_banners`)
export const getWelfareActivity = (activityName: string) =>
  get<Partial<Record<string, { status: string }>>>(`${WELFARE}/get_welfare_activity`, { activityName })
export const fetchWelfareDetail = (id: number | string) => get<WelfareDetailReply>(`${WELFARE}/info`, { id })
export const getWelfare = (params: { welfareId: number; token: string }) =>
  post<void>(`${WELFARE}/exchange`, params)
export const getExchangedList = (params: {
  status: ExchangedWelfareReply['status']
  page: number
  pageSize: number
}) => get<{ data?: ExchangedWelfareReply[]; total: number }>(`${WELFARE}/get_exchanged_welfare_list`, params)
export const getPointCleared = () =>
  get<{ point: number; point_cleared_time: string } | never[]>(
    '/project_crm/mobile/memberPoints/getPointCleared',
  )
export const welfareSubscribe = (messages: string[]) =>
  post<boolean>('/project_crm/common/mini_program_message/subscribe', { brand: 'zeva', messages })
export const saveDeliveryInfo = (form: object) =>
  post<boolean>('/project_crm/mobile/milestone_welfare_records/save_delivery_info', form)
export const getDeliveryInfo = (id: number | string) =>
  get<Delivery>('/project_crm/mobile/milestone_welfare_records/get_delivery_info', { id })
export const saveDrawAddressInfo = (form: object) => post<boolean>(`${LOTTERY}/saveDeliveryInfo`, form)
export const getDrawAddressInfo = (myRewardId: number | string) =>
  get<Delivery>(`${LOTTERY}/getDeliveryInfo`, { myRewardId })
export const getWallpaperList = (milestoneIds: number[]) =>
  get<WelfareCardReply[] | undefined>(`${WELFARE}/get_special_welfare`, { milestoneIds })
