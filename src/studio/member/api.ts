import { identity } from 'es-toolkit'
import { orEmpty, type Rows, toPage } from '@/core/replies'
import { get, post, read } from '@/core/request'
import type { LevelRule, Milestone } from '../user/records'
import {
  type PointRecord,
  type PrizeReply,
  toPrize,
  toWelfareRights,
  type WelfareRightReply,
} from './records'
import type { BirthdayBenefit } from './rights'

const USER = '/appointment_platform/user'

export const fetchMemberRules = () =>
  get<LevelRule[] | undefined>(`${USER}/user_member/member_rules`).then(orEmpty)
export const fetchMemberRights = () =>
  get<WelfareRightReply[] | undefined>(`${USER}/user_member/welfare_list`).then(toWelfareRights)
export const hideMemberPopup = () => post<void>(`${USER}/user_member/alert_check`)
export const exchangeBirthPrize = (orderId: string | number) =>
  post<PrizeReply>(`${USER}/user_member/exchange_birth_gift`, { orderId }).then(toPrize)
export const exchangeArtPrize = () =>
  post<PrizeReply>(`${USER}/user_member/receive_welfare_retail`).then(toPrize)
/** @unused */
export const exchangeMilestonePrize = (milestoneId: number) =>
  post<PrizeReply>(`${USER}/user_member/exchange_milestone_retail`, { milestoneId }).then(toPrize)
/** @unused */
export const receiveMilestonePrize = (id: number) =>
  post<void>(`${USER}/user_member/receive_milestone`, { id })
export const fetchMilestonesInfo = () =>
  get<{ currentIntegral: number; toexpireIntegral: number; milestones?: Milestone[] }>(
    `${USER}/user_member/user_milestones`,
  ).then(({ currentIntegral, toexpireIntegral, milestones = [] }) => ({
    totalIntegral: currentIntegral,
    expiredIntegral: toexpireIntegral,
    milestonesList: milestones,
  }))
export const fetchIntegralTask = (types: string[]) =>
  read<{ title: string; points?: number; isReceived: boolean }[] | undefined>(
    `${USER}/user_member/activity_list`,
    { types },
  )
export const fetchIntegralDetail = ({ page = 1, pageSize = 20 } = {}) =>
  get<Rows<PointRecord> | undefined>(`${USER}/user_member/point_records`, {
    page,
    pageSize,
  }).then(toPage(identity))
export const getBirthdayPrivilegeState = () =>
  read<BirthdayBenefit>('/bsc-member/birthDayBenefit/getBirthDayBenefitStatus')
/** @unused */
export const getBirthdayCoupon = (params: object) =>
  post<void>('/appointment_platform/preferential/coupon/receive_coupon', params)
