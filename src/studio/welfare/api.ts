import { listOf, orEmpty, type Paging, type Rows, toPage } from '@/core/replies'
import { get, post } from '@/core/request'
import {
  type Delivery,
  type ExchangedStatus,
  type ExchangedWelfareReply,
  type PointClearingReply,
  toClearing,
  toExchangedReward,
  toReward,
  toRewardDetail,
  type WelfareCardReply,
  type WelfareDetailReply,
} from './records'

/** The points shop. */
const WELFARE = '/project_crm/mobile/milestone_welfare'
const LOTTERY = '/project_crm/mobile/immediatelyLotteryActivity'

export const fetchMilestoneList = () =>
  get<{ data?: { id: number; name: string; welfare?: WelfareCardReply[] }[] } | undefined>(
    `${WELFARE}/all_milestone_welfare`,
  ).then(({ data } = {}) =>
    listOf(data, ({ id, name, welfare }) => ({ id, name, rewards: listOf(welfare, toReward) })),
  )
export const getWelfareBanners = () =>
  get<{ banners?: { img: string; redirectPath?: string }[] } | undefined>(`${WELFARE}/get_banners`).then(
    reply => orEmpty(reply?.banners),
  )
export const getWelfareActivity = (activityName: string) =>
  get<Partial<Record<string, { status: string }>>>(`${WELFARE}/get_welfare_activity`, { activityName })
export const fetchWelfareDetail = (id: number | string) =>
  get<WelfareDetailReply>(`${WELFARE}/info`, { id }).then(toRewardDetail)
export const getWelfare = (params: { welfareId: number; token: string }) =>
  post<void>(`${WELFARE}/exchange`, params)
export const getExchangedList = (params: Paging & { status: ExchangedStatus }) =>
  get<Rows<ExchangedWelfareReply> | undefined>(`${WELFARE}/get_exchanged_welfare_list`, params).then(
    toPage(toExchangedReward),
  )
export const getPointCleared = () =>
  get<PointClearingReply | never[] | undefined>('/project_crm/mobile/memberPoints/getPointCleared').then(
    toClearing,
  )
export const welfareSubscribe = (messages: { template_id: string; status: 'accept'; event: string }[]) =>
  post<boolean>('/project_crm/common/mini_program_message/subscribe', { brand: 'zeva', messages })
export const saveDeliveryInfo = (form: Delivery & { id: string }) =>
  post<boolean>('/project_crm/mobile/milestone_welfare_records/save_delivery_info', form)
export const getDeliveryInfo = (id: string) =>
  get<Partial<Delivery> | undefined>('/project_crm/mobile/milestone_welfare_records/get_delivery_info', {
    id,
  })
export const saveDrawAddressInfo = (form: Delivery & { myRewardId: string }) =>
  post<boolean>(`${LOTTERY}/saveDeliveryInfo`, form)
export const getDrawAddressInfo = (myRewardId: string) =>
  get<Partial<Delivery> | undefined>(`${LOTTERY}/getDeliveryInfo`, { myRewardId })
/** @unused */
export const getWallpaperList = (milestoneIds: number[]) =>
  get<WelfareCardReply[] | undefined>(`${WELFARE}/get_special_welfare`, { milestoneIds })
