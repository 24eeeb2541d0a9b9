import { range, sumBy } from 'es-toolkit'
import { beijingMoment } from '../../src/core/time'
import type { PointRecord } from '../../src/studio/member/records'
import { addDays, addMonths } from '../../src/studio/reservation/days'
import type { MemberLevel } from '../../src/studio/user/records'
import type { Coupon } from './coupons'
import type { Customer, ExchangedReward } from './customers'
import { LEVEL_RULES, POINTS_PER_YUAN } from './membership'
import { createRewards, VALID_DAYS } from './rewards'
import { DAY, dateText, timeText, yearOf } from './times'

export const INFO_TASK = { type: 'complete_info', title: '完善个人信息', points: 50 }

export function bookPoints(customer: Customer, points: number, type: string) {
  customer.points.unshift({
    recordId: 8001 + customer.points.length,
    points,
    type,
    createdAt: timeText(Date.now()),
  })
}

/** All points ever earned, including spent ones. */
export const growthOf = ({ points }: Customer) => sumBy(points, record => Math.max(record.points, 0))

/** Books the points of a finished shoot and raises the level when due. */
export function rewardShoot(customer: Customer, money: number) {
  const points = Math.floor(money * POINTS_PER_YUAN[customer.level])
  if (points) bookPoints(customer, points, 'order')
  customer.consumeNum++
  const reached = LEVEL_RULES.filter(
    rule => growthOf(customer) >= rule.exp || customer.consumeNum >= rule.consumeNum,
  )
  const level = `v${reached.length}` as MemberLevel
  if (level > customer.level) Object.assign(customer, { level, levelIsNews: true })
}

/** Books the points for a complete profile, once. */
export function rewardCompleteInfo(customer: Customer) {
  const { birth, email } = customer.profile
  if (customer.infoIsRewarded || !birth || !email) return
  customer.infoIsRewarded = true
  bookPoints(customer, INFO_TASK.points, 'activity')
}

/** The next anniversary of joining. */
export function reviewTimeOf({ joinedAt }: Customer) {
  const [now, joined] = [Date.now(), joinedAt].map(timeText)
  const inYear = (year: number) => timeText(beijingMoment(year + joined.slice(4)))
  const year = yearOf(now)
  return inYear(year) > now ? inYear(year) : inYear(year + 1)
}

export function giftStatusOf({ level, hasClaimedGift }: Customer) {
  if (level !== 'v4') return 'none'
  return hasClaimedGift ? 'received' : 'waiting'
}

type Earning = [daysAgo: number, points: number, type: string]
type Exchange = [daysAgo: number, rewardId: number, status: ExchangedReward['status']]

/** Point records and matching rewards, newest first. */
function history(now: number, earnings: Earning[], exchanges: Exchange[] = []) {
  const rewards = createRewards()
  const spendings = exchanges.map(([daysAgo, id]): Earning => [
    daysAgo,
    -rewards.find(({ rewardId }) => rewardId === id)!.points,
    'exchange',
  ])
  const all = [...earnings, ...spendings].sort(([a], [b]) => a - b)
  return {
    points: all.map(([daysAgo, points, type], index): PointRecord => ({
      recordId: 8000 + all.length - index,
      points,
      type,
      createdAt: timeText(now - daysAgo * DAY),
    })),
    rewards: exchanges.map(([daysAgo, rewardId, status], index): ExchangedReward => ({
      id: 6001 + index,
      rewardId,
      exchangeTime: timeText(now - daysAgo * DAY),
      validUntil: dateText(now + (VALID_DAYS - daysAgo) * DAY),
      status,
      code: `QH${6001 + index}`,
    })),
  }
}

const shoots = (now: number, count: number, points: number) => ({
  consumeNum: count,
  ...history(
    now,
    range(count).map(at => [12 + at * 70, points, 'order']),
  ),
})

/** 沈阿姨, whose lists are all longer than a page. */
function memberWithLongLists(now: number): Partial<Customer> {
  const of = (status: Exchange[2], from: number, step: number, ids: number[]) =>
    ids.map((id, at): Exchange => [from + at * step, id, status])
  const { points, rewards } = history(
    now,
    [
      ...range(12).map((at): Earning => [20 + at * 28, 1380 + (at % 4) * 160, 'order']),
      ...range(6).map((at): Earning => [30 + at * 50, 100, 'share']),
      ...range(8).map((at): Earning => [735 + at * 40, 1280, 'order']),
    ],
    [
      ...of('unused', 32, 5, [509, 510, 507, 505, 502, 501, 503, 509, 510, 507, 501]),
      ...of('used', 95, 20, [503, 501, 507, 509, 501, 510, 507, 501, 509, 507, 501]),
      ...of('expired', 320, 32, [501, 509, 507, 511, 510, 501, 509, 507, 501, 509, 507]),
    ],
  )
  const home = { receiver: '沈文玉', phone: '13800000008', address: '浙江省杭州市西湖区青禾路 8 号' }
  const sent = rewards.find(({ rewardId, status }) => rewardId === 503 && status === 'used')!
  const medalIds = [42, 11, 21, 12, 31, 32, 24, 33, 13]
  return {
    joinedAt: now - 1500 * DAY,
    consumeNum: 12,
    points,
    rewards,
    deliveries: { [`reward-${sent.id}`]: home },
    medals: Object.fromEntries(medalIds.map((id, at) => [id, dateText(now - (740 - at * 85) * DAY)])),
    coupons: couponsOfEveryKind(now),
  }
}

/** Coupons of every kind, badge, tag and stamp. */
function couponsOfEveryKind(now: number): Coupon[] {
  const card = (name: string, discount: number, daysLeft: number, more?: Partial<Coupon>) => ({
    name,
    discount,
    stopUsage: timeText(now + daysLeft * DAY),
    ...more,
  })
  const productCard = { type: 'product_coupon' as const, spuIds: [1001] }
  return [
    card('直播间九折券', 9, 60, {
      type: 'discount_coupon',
      isLiveExclusive: true,
      bindAt: timeText(now - DAY),
    }),
    card('周年限定立减券', 120, 6, { isSpecial: true }),
    card('全家福立减券', 100, 70, { spuIds: [3001, 3002] }),
    card('多修一张', 0, 40, { type: 'ds_repair' }),
    card('加印抵用券', 20, 40 * 365, { type: 'ds_print', bindAt: timeText(now - 200 * DAY) }),
    ...range(18).map(at => card('每月见面礼', 10 + (at % 3) * 10, 20 + at * 3)),
    card('证件照体验券', 0, 50, productCard),
    card('旧版证件照卡', 0, 80, { ...productCard, swapsFor: { giftMoney: 168, spuIds: [1001, 1002] } }),
    card('退款收回的立减券', 50, 30, { isAbolished: true }),
    card('证件照体验券', 0, -40, productCard),
    ...range(22).map(at => card('每月见面礼', 20, -10 - at * 30, { isUsed: at % 2 === 0 })),
  ].map((coupon, at) => ({ ...coupon, couponId: 80_001 + at }))
}

/** Gives a seeded customer the points that fit their level. */
export function withPoints(customer: Customer, now: number): Customer {
  const ago = (days: number) => dateText(now - days * DAY)
  const standings: Partial<Record<number, () => Partial<Customer>>> = {
    1: () => ({
      consumeNum: 2,
      infoIsRewarded: true,
      medals: { 11: ago(214), 21: ago(60), 41: ago(300) },
      ...history(
        now,
        [
          [60, 749, 'order'],
          [90, 100, 'share'],
          [214, 89, 'order'],
          [300, 500, 'activity'],
        ],
        [[50, 503, 'unused']],
      ),
    }),
    3: () => ({
      ...shoots(now, 4, 699),
      levelIsNews: true,
      medals: { 11: ago(222), 22: ago(12), 24: ago(12) },
      newMedals: [22, 24],
    }),
    4: () => ({
      ...shoots(now, 2, 259),
      profile: {
        ...customer.profile,
        birth: addMonths(addDays(dateText(now), 3), -24 * 12),
      },
    }),
    5: () => shoots(now, 3, 399),
    7: () => shoots(now, 5, 899),
    8: () => memberWithLongLists(now),
    41: () => shoots(now, 6, 399),
    42: () => shoots(now, 4, 399),
  }
  return { ...customer, ...standings[customer.userId]?.() }
}
