import type { Paging } from '@/core/replies'
import { get, post, read } from '@/core/request'
import { type CardsReply, toCards } from '../community/api'
import {
  type ConfessionReply,
  type GraduationReply,
  type GuofengReply,
  type PrincessReply,
  type SchoolReply,
  toConfession,
  toGraduation,
  toGuofeng,
  toPrincess,
  toSchool,
} from './records'

const ACTIVITY = '/zeva_content_community/content/content_activity'
const NOTIFY = '/appointment_platform/user/notify'

export type SortType = 'recommend' | 'publishTime'

interface FeedQuery extends Paging {
  tagId: number
}

export const getBeginSeasonConfig = () =>
  get<SchoolReply | undefined>(`${ACTIVITY}/school_season_config`).then(toSchool)
export const getGraduationSeasonConfig = () =>
  get<GraduationReply | undefined>(`${ACTIVITY}/graduation_season_config`).then(toGraduation)
export const getGuoSeasonConfig = () =>
  get<GuofengReply | undefined>(`${ACTIVITY}/chinese_style_season_config`).then(toGuofeng)
export const getColumnCommonConfig = (params: { activityName: string }) =>
  get<ConfessionReply | undefined>(`${ACTIVITY}/common_activity_config`, params).then(toConfession)
export const getPrincessSeasonConfig = (params: FeedQuery) =>
  get<PrincessReply | undefined>(`${ACTIVITY}/princess_season_config`, params).then(toPrincess)

export const getActivityContentList = (params: FeedQuery & { sortType: SortType; productIdsStr?: string }) =>
  get<CardsReply>(`${ACTIVITY}/content_list`, params).then(toCards)
/** Whether the customer has an order of the campaign without a post. */
export const getOrderExists = (params: { activityName: string }) =>
  get<boolean>(`${ACTIVITY}/unreleased_activity_order_exists`, params)

interface Subscription {
  event: string
  orderNo?: string
}

export const judgeSubscribeStatus = (params: Subscription) =>
  read<boolean>(`${NOTIFY}/is_subscribe_wx_app_notify`, params)
/** @unused */
export const getActivitySubscribe = (params: Subscription) =>
  post<boolean>(`${NOTIFY}/subscribe_wx_app_notify`, params)
