import type { MemberLevel, WelfareRight } from '../user/records'

type Right = Pick<
  WelfareRight,
  'type' | 'memberLevel' | 'retailStatus' | 'birthGiftStatus' | 'expeditedTimes'
>

/** The badge on a right: the uses that are left, or "待领取". Empty for none. */
export function rightBadge({ type, expeditedTimes, retailStatus, birthGiftStatus }: Right) {
  if (type === 'urgency' && expeditedTimes) return `${expeditedTimes}次`
  const canBeClaimed =
    type === 'retail_gift'
      ? retailStatus === 'waiting' || retailStatus === 'received'
      : type === 'birthday_gift' && birthGiftStatus === 'precondition'
  return canBeClaimed ? '待领取' : ''
}

export type RightAction = 'crop' | 'points' | 'call' | 'claim' | 'showCode' | 'shop' | 'birthdayCare'

/** Disabled without an action. */
export interface RightButton {
  text: string
  action?: RightAction
}

const PICK_UP_BUTTONS: Partial<Record<string, RightButton>> = {
  waiting: { text: '立即领取', action: 'claim' },
  received: { text: '查看提货码', action: 'showCode' },
  expired: { text: '提取时间已过期' },
  verified: { text: '已领取' },
}

/** Granted goods can still be collected after the level has dropped. */
export function rightButton(right: Right, level: MemberLevel, hotline: string): RightButton | undefined {
  const status = right.birthGiftStatus || right.retailStatus
  if (status) return PICK_UP_BUTTONS[status]
  if (!right.memberLevel.includes(level)) return
  if (right.type === 'crop') return { text: '立即修改', action: 'crop' }
  if (right.type === 'memory_point') return { text: '查看我的纪念值', action: 'points' }
  if (right.type === 'exclusive_appoint') return { text: hotline, action: 'call' }
}

export type BirthdayState = 'un-level' | 'no-gift' | 'off-gift' | 'on-birthday' | 'has-ticket' | 'has-frame'

const BIRTHDAY_STATES: Partial<Record<string, BirthdayState>> = {
  disable: 'un-level',
  precondition: 'on-birthday',
  waiting: 'has-ticket',
  wait_use: 'has-ticket',
  exchanged: 'has-frame',
  expired: 'off-gift',
}

export const birthdayState = ({ memberLevel, birthGiftStatus = '' }: Right, level: MemberLevel) =>
  memberLevel.includes(level) ? (BIRTHDAY_STATES[birthGiftStatus] ?? 'no-gift') : 'un-level'

export interface BirthdayBenefit {
  hasBirthDayCouponBenefit: boolean
  isReceivedBirthdayCoupon: boolean
  inBirthdayCycle: boolean
}

export function birthdayButton(benefit?: BirthdayBenefit): RightButton {
  if (!benefit?.hasBirthDayCouponBenefit) return { text: '去升级', action: 'shop' }
  if (!benefit.inBirthdayCycle) return { text: '解锁更多惊喜', action: 'shop' }
  return { text: benefit.isReceivedBirthdayCoupon ? '查看生日福利' : '领取生日福利', action: 'birthdayCare' }
}
