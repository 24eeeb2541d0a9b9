import { orEmpty, type Paging } from '@/core/replies'
import { get, read } from '@/core/request'
import type { StoreType } from '../brands/records'
import type { ActivityWindow } from './activities'
import type { ReservationChannel, ReserveProduct } from './records'
import {
  type DayReply,
  type DayStateReply,
  handleMultiTimeNode,
  handleTimeNode,
  type StoreSlotsReply,
  toDayStates,
} from './slots'
import { type StaffRuleReply, toStaffRule } from './staffRule'
import type { DayRange } from './timesApi'

// Calls of the step-by-step booking page: times for shoots and for viewings.

const TIMES = '/appointment_platform/order/reservation'
const VIEWING = '/appointment_platform/appointment/appointment_look_photo'

type AtStore = DayRange & { storeId: number; orderNum: string }
type InCity = DayRange & { cityId: number; orderNum: string }
type ForProducts = { productGroup: ReserveProduct[] }

/** Goods need no time in the store. */
const shotOnly = (params: ForProducts) => ({
  ...params,
  productGroup: params.productGroup.filter(({ isEntity }) => !isEntity),
})

export const getTimeNodeData = (params: AtStore & ForProducts, now: number) =>
  read<DayReply[] | undefined>(`${TIMES}/list`, shotOnly(params)).then(days =>
    handleTimeNode(orEmpty(days), now),
  )

export const getMonthTimeNodeData = (params: AtStore & ForProducts) =>
  read<DayStateReply[] | undefined>(`${TIMES}/appointment_state`, shotOnly(params)).then(toDayStates)

export const getMultiTimeNodeData = (
  params: InCity &
    ForProducts &
    Paging & {
      storeType?: StoreType
      storeIds: number[]
      storeName: string
      channel: ReservationChannel
    },
) =>
  read<{ isLastPage?: boolean; data?: StoreSlotsReply[] } | undefined>(
    `${TIMES}/multi_list_by_page`,
    shotOnly(params),
  ).then(({ isLastPage = false, data = [] } = {}) => ({
    ...handleMultiTimeNode(data),
    isLastPage: isLastPage || !data.length,
  }))

export const getLookPhotoListApi = (params: AtStore, now: number) =>
  read<DayReply[] | undefined>(`${VIEWING}/enable_appointment_time_list`, params).then(days =>
    handleTimeNode(orEmpty(days), now),
  )

export const getLookPhotoMonthListApi = (params: AtStore) =>
  get<DayStateReply[] | undefined>(`${VIEWING}/appointment_state`, params).then(toDayStates)

export const getLookPhotoMultiListApi = (params: InCity) =>
  read<StoreSlotsReply[] | undefined>(`${VIEWING}/allow_look_photo_store_list`, params).then(stores => ({
    ...handleMultiTimeNode(orEmpty(stores)),
    isLastPage: true,
  }))

export const fetchCrmActivityRuleApi = ({ ruleId }: { ruleId: string }) =>
  get<StaffRuleReply | undefined>('/project_crm/mobile/activityRule/getRule', { rule_id: ruleId }).then(
    rule => rule && toStaffRule(rule),
  )

export const configForActivityApi = (params: { cityId: number; productIds: number[] }) =>
  read<ActivityWindow | undefined>('/appointment_platform/activity/common/info', params).then(
    (window): ActivityWindow => window ?? {},
  )
