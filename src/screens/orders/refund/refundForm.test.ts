import { expect, test } from 'vitest'
import { toRefundInfo } from '@/studio/order/refundInfo'
import { toRefundReason } from '@/studio/order/refundReasons'
import { channelsOf, feeNotice, toFiledReason } from './refundForm'

test.each([
  ['wechat', 200, 50, ['cash', 'giftCard']],
  ['wechat', 200, 200, ['giftCard']],
  ['wechat', 0, 0, ['cash', 'giftCard']],
  ['douyin', 200, 200, ['cash']],
  ['xhs', 200, 50, ['cash']],
  ['xhs', 200, 200, ['giftCard']],
] as const)(
  'an order from %s for %i yuan, %i paid by gift card, can be refunded to: %o',
  (platform, realMoney, giftCardPayMoney, channels) => {
    const paymentInfo = { money: realMoney, realMoney: realMoney.toFixed(2), giftCardPayMoney }
    expect(channelsOf(toRefundInfo({ orderInfo: { platform, paymentInfo } }).orderInfo)).toEqual(channels)
  },
)

test('sends the details in the order of the list, each with the id of its reason', () => {
  const children = ['妆容', '服装', '摄影'].map(option => ({ option }))
  const reason = toRefundReason({ refundReasonId: '21', option: '不满意', children })
  expect(toFiledReason(reason, ['摄影', '妆容'])).toMatchObject({
    reason: '不满意(妆容、摄影)',
    reasonIds: [21, 21, 21],
  })
})

test.each([
  [true, true, /已不足48小时.*扣除订单金额20%.*（¥30）$/],
  [false, true, /曾经修改了临近拍摄（48h内）.*收取订单金额20%.*（¥30）$/],
  [false, false, /到店拍摄前48小时内.*不超过300元），敬请谅解$/],
])(
  'the notice on the fee when the shoot is near: %s, and the time was changed late: %s',
  (isNear, commissionTag, notice) => {
    const info = toRefundInfo({
      refundChangeTime: 48,
      refundRate: '20',
      serviceCommissionMoney: '30.00',
      commissionTag,
    })
    expect(feeNotice(info, isNear).join('')).toMatch(notice)
  },
)
