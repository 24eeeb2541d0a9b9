import { get, post } from '@/core/request'

/** What members exchange for their points, and where it is sent. */
const WELFARE = '/project_crm/mobile/milestone_welfare'
const LOTTERY = '/project_crm/mobile/immediatelyLotteryActivity'

export const fetchMilestoneList = () => get<{ data: unknown[] }>(`${WELFARE}/all_milestone_welfare`)
export const getWelfareBanners = () => get<{ banners: unknown[] }>(`${WELFARE}/get_banners`)
export const getWelfareActivity = (activityName: string) =>
  get<Record<string, unknown>>(`${WELFARE}/get_welfare_activity`, { activityName })
export const fetchWelfareDetail = (id: number | string) =>
  get<Record<string, unknown>>(`${WELFARE}/info`, { id })
export const getWelfare = (params: { welfareId: number; token: string }) =>
  post<void>(`${WELFARE}/exchange`, params)
export const getExchangedList = (params: {
  status: 'unused' | 'used' | 'expired'
  page: number
  pageSize: number
}) => get<{ data: unknown[]; total: number }>(`${WELFARE}/get_exchanged_welfare_list`, params)
export const getPointCleared = () =>
  get<{ point: number; point_cleared_time: string } | []>('/project_crm/mobile/memberPoints/getPointCleared')
export const welfareSubscribe = (messages: string[]) =>
  post<boolean>('/project_crm/common/mini_program_message/subscribe', { brand: 'zeva', messages })
export const saveDeliveryInfo = (form: object) =>
  post<boolean>('/project_crm/mobile/milestone_welfare_records/save_delivery_info', form)
export const getDeliveryInfo = (id: number | string) =>
  get<Record<string, unknown>>('/project_crm/mobile/milestone_welfare_records/get_delivery_info', { id })
export const saveDrawAddressInfo = (form: object) => post<void>(`${LOTTERY}/saveDeliveryInfo`, form)
export const getDrawAddressInfo = (myRewardId: number | string) =>
  get<Record<string, unknown>>(`${LOTTERY}/getDeliveryInfo`, { myRewardId })
export const getWallpaperList = (milestoneIds: number[]) =>
  get<unknown>(`${WELFARE}/get_special_welfare`, { milestoneIds })
