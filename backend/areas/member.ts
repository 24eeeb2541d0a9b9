import { beijingMoment } from '../../src/core/time'
import type { PrizeReply, WelfareRightReply } from '../../src/studio/member/records'
import type { BirthdayBenefit } from '../../src/studio/member/rights'
import type {
  GiftCardBalance,
  LevelRule,
  MemberLevel,
  Milestone,
  RightType,
} from '../../src/studio/user/records'
import { balanceOf, type Customer, pointsOf } from '../data/customers'
import { giftStatusOf, INFO_TASK } from '../data/members'
import { GIFT, LEVEL_RULES, MILESTONES, RIGHTS } from '../data/membership'
import { isClosed } from '../data/orderLife'
import { PICTURES } from '../data/pictures'
import { DAY, dateText, timeText, yearOf } from '../data/times'
import { customerOf, Refusal, type Replies } from '../reply'
import { pageOf } from './page'
import { lastPickUp } from './pickUp'

const BIRTHDAY_COUPON = '生日券'

/** Level, rights, points, birthday and gift-card balance. */
export const member: Replies = {
  'GET /appointment_platform/user/user_member/member_rules': (): LevelRule[] => LEVEL_RULES,
  'GET /appointment_platform/user/user_member/welfare_list': (call): WelfareRightReply[] =>
    RIGHTS.map(({ type, name, icon, note, levels }, index) => ({
      welfareId: index + 1,
      welfareName: name,
      sort: RIGHTS.length - index,
      memberLevel: Object.keys(levels) as MemberLevel[],
      extend: { type, desc: levels, iconClass: icon, note },
      ...stateOf(type, customerOf(call)),
    })),
  'POST /appointment_platform/user/user_member/alert_check': call => {
    customerOf(call).levelIsNews = false
    return true
  },

  'POST /appointment_platform/user/user_member/exchange_birth_gift': call => {
    const { userId } = customerOf(call)
    const order = call.chain.orders.find(({ orderId }) => orderId === Number(call.data.orderId))
    if (order?.userId !== userId) throw new Refusal('没有找到这个订单')
    if (isClosed(order)) throw new Refusal('这个订单已经关闭了')
    order.birthGift = 'exchanged'
    return { ...gift(`QHB${order.orderId}`), expireTime: lastPickUp(order) }
  },
  'POST /appointment_platform/user/user_member/receive_welfare_retail': call => {
    const customer = customerOf(call)
    if (giftStatusOf(customer) === 'none') throw new Refusal('成为艺术家以后，就可以领取这份礼物')
    customer.hasClaimedGift = true
    return gift(`QHA${customer.userId}`)
  },
  'POST /appointment_platform/user/user_member/exchange_milestone_retail': call => {
    const { userId, milestones } = customerOf(call)
    const { milestoneId } = call.data
    if (!milestones.includes(milestoneId)) throw new Refusal('请先领取这份礼物')
    return gift(`QHM${userId}${milestoneId}`)
  },
  'POST /appointment_platform/user/user_member/receive_milestone': call => {
    const customer = customerOf(call)
    const milestone = MILESTONES.find(({ milestoneId }) => milestoneId === call.data.id)
    if (!milestone || milestone.integral > pointsOf(customer)) throw new Refusal('还差一点纪念值')
    customer.milestones.push(milestone.milestoneId)
    return true
  },
  'GET /appointment_platform/user/user_member/user_milestones': call => {
    const customer = customerOf(call)
    const points = pointsOf(customer)
    return {
      currentIntegral: points,
      toexpireIntegral: 0,
      milestones: MILESTONES.map((milestone): Milestone => ({
        ...milestone,
        note: `满 ${milestone.integral} 点可领`,
        type: 'retail',
        receiveStatus: customer.milestones.includes(milestone.milestoneId)
          ? 'received'
          : milestone.integral <= points
            ? 'waiting'
            : 'none',
        rewardIcon: PICTURES + GIFT.path,
        count: 1,
      })),
    }
  },

  'POST /appointment_platform/user/user_member/activity_list': call => {
    const tasks = [{ ...INFO_TASK, isReceived: !!customerOf(call).infoIsRewarded }]
    return tasks.filter(({ type }) => call.data.types.includes(type))
  },
  'GET /appointment_platform/user/user_member/point_records': call =>
    pageOf(customerOf(call).points, call.data),

  'POST /bsc-member/birthDayBenefit/getBirthDayBenefitStatus': call => birthdayOf(customerOf(call)),
  'POST /appointment_platform/preferential/coupon/receive_coupon': call => {
    const { userId, coupons } = customerOf(call)
    if (coupons.some(({ name }) => name === BIRTHDAY_COUPON)) throw new Refusal('您已经领取过了')
    coupons.push({
      couponId: 7900 + userId,
      name: BIRTHDAY_COUPON,
      discount: 50,
      bindAt: timeText(Date.now()),
      stopUsage: timeText(Date.now() + 30 * DAY),
    })
    return true
  },

  'GET /bsc-trade-web/giftCard/info': (call): GiftCardBalance => balanceOf(customerOf(call)),
}

const birthdayOf = ({ level, profile, coupons }: Customer): BirthdayBenefit => ({
  hasBirthDayCouponBenefit: level !== 'v1',
  isReceivedBirthdayCoupon: coupons.some(({ name }) => name === BIRTHDAY_COUPON),
  inBirthdayCycle: !!profile.birth && Math.abs(daysToBirthday(profile.birth)) <= 7,
})

function birthGiftStatusOf(customer: Customer) {
  const birthday = birthdayOf(customer)
  if (!birthday.hasBirthDayCouponBenefit) return 'disable'
  if (!birthday.inBirthdayCycle) return 'none'
  return birthday.isReceivedBirthdayCoupon ? 'wait_use' : 'precondition'
}

/** The part of a right that depends on the customer. */
function stateOf(type: RightType, customer: Customer): Partial<WelfareRightReply> {
  if (type === 'retail_gift') return { welfareRetailStatus: giftStatusOf(customer) }
  if (type === 'birthday_gift') return { birthGiftStatus: birthGiftStatusOf(customer) }
  return type === 'urgency' ? { expeditedTimes: { v1: 0, v2: 0, v3: 2, v4: 4 }[customer.level] } : {}
}

/** Goods to collect in a store with this code. */
const gift = (code: string): PrizeReply => ({
  code,
  expireTime: timeText(Date.now() + 30 * DAY),
  host: PICTURES,
  retailProducts: [
    {
      productId: GIFT.productId,
      productName: GIFT.name,
      money: GIFT.money,
      sku: [{ name: GIFT.size, image: GIFT.path }],
    },
  ],
})

/** Days from the nearest birthday to today; negative before it. */
function daysToBirthday(birth: string) {
  const today = dateText(Date.now())
  const inYear = (year: number) => beijingMoment(year + birth.slice(4))
  const distances = [-1, 0, 1].map(years => (inYear(yearOf(today) + years) - beijingMoment(today)) / DAY)
  return distances.sort((a, b) => Math.abs(a) - Math.abs(b))[0]
}
