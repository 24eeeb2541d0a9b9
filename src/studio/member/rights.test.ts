import { expect, it } from 'vitest'
import type { MemberLevel } from '../user/records'
import { birthdayButton, birthdayState, rightButton } from './rights'

const memberLevel: MemberLevel[] = ['v3', 'v4']

it.each([
  ['v3', { type: 'crop' }, '立即修改', 'crop'],
  ['v3', { type: 'memory_point' }, '查看我的纪念值', 'points'],
  ['v3', { type: 'exclusive_appoint' }, '400-1', 'call'],
  ['v2', { type: 'crop' }, undefined, undefined],
  ['v3', { type: 'urgency' }, undefined, undefined],
  ['v3', { type: 'retail_gift' }, undefined, undefined],
  ['v3', { type: 'retail_gift', retailStatus: 'waiting' }, '立即领取', 'claim'],
  ['v2', { type: 'retail_gift', retailStatus: 'received' }, '查看提货码', 'showCode'],
  ['v2', { type: 'retail_gift', retailStatus: 'expired' }, '提取时间已过期', undefined],
  ['v3', { type: 'retail_gift', retailStatus: 'waiting', birthGiftStatus: 'verified' }, '已领取', undefined],
  ['v3', { type: 'crop', retailStatus: 'none' }, undefined, undefined],
  ['v3', { type: 'retail_gift', retailStatus: 'frozen' }, undefined, undefined],
] as const)('the button that a %s member sees for %j', (level, right, text, action) => {
  expect(rightButton({ memberLevel, ...right }, level, '400-1')).toEqual(text && { text, action })
})

it.each([
  ['v2', 'precondition', 'un-level'],
  ['v3', 'disable', 'un-level'],
  ['v3', 'precondition', 'on-birthday'],
  ['v3', 'wait_use', 'has-ticket'],
  ['v3', 'exchanged', 'has-frame'],
  ['v3', 'expired', 'off-gift'],
  ['v3', undefined, 'no-gift'],
] as const)('the birthday card of a %s member with the status %s: %s', (level, birthGiftStatus, state) => {
  expect(birthdayState({ type: 'birthday_gift', memberLevel, birthGiftStatus }, level)).toBe(state)
})

it.each([
  [false, true, true, '去升级', 'shop'],
  [true, false, true, '解锁更多惊喜', 'shop'],
  [true, true, false, '领取生日福利', 'birthdayCare'],
  [true, true, true, '查看生日福利', 'birthdayCare'],
])(
  'has the birthday benefit: %s, near the birthday: %s, received: %s → "%s"',
  (has, inBirthdayCycle, received, text, action) => {
    const benefit = { hasBirthDayCouponBenefit: has, inBirthdayCycle, isReceivedBirthdayCoupon: received }
    expect(birthdayButton(benefit)).toEqual({ text, action })
  },
)
