import { expect, it } from 'vitest'
import { checkPurchase } from './purchase'

// each refused purchase also breaks the later rules, which tests their order
it.each([
  [0, 51, false, { refusal: '请选择面额' }],
  [99, 600, false, { refusal: '仅限充值100-5000范围内的整数' }],
  [5001, 51, false, { refusal: '仅限充值100-5000范围内的整数' }],
  [5000, 51, false, { refusal: '购买数量不能超过50张' }],
  [1001, 50, false, { refusal: '单笔金额不能超过50000元' }],
  [5000, 2, false, { refusal: '请阅读并同意礼品卡使用章程' }],
  [1000, 50, true, { needsBuyer: true }],
  [5000, 2, true, { needsBuyer: true }],
  [3333, 3, true, { needsBuyer: false }],
  [100, 1, true, { needsBuyer: false }],
])('%i yuan × %i, terms agreed: %s', (price, count, agreeProtocol, verdict) => {
  const range = { minCustomizeAmount: 100, maxCustomizeAmount: 5000 }
  expect(checkPurchase({ price, count, agreeProtocol }, range)).toEqual(verdict)
})
