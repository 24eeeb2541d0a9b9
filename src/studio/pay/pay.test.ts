import { beforeEach, expect, test, vi } from 'vitest'
import { setToken } from '@/core/session'
import { settings } from '@/core/settings'
import type { PayOrder } from '../order/creation'
import { alipayAddress, wechatAddress, wechatQuery } from './addresses'
import { H5Pay } from './unusedH5Pay'

/** The steps of a payment: calls (end of their path), bridges and addresses. */
const { done, host } = vi.hoisted(() => ({
  done: [] as string[],
  host: { inAlipay: false, inWechat: false },
}))
vi.mock('@/core/host', () => host)
vi.mock('@/core/address', async original => ({
  ...(await original()),
  openAddress: (address: string) => done.push(decodeURIComponent(address)),
}))
vi.mock('@/core/request', () => ({
  post: async (path: string, data: { type?: string }) => {
    done.push([path.split('/').at(-1), data.type].filter(Boolean).join(' '))
    return { code: 'c1', prePayId: 'trade', ext: { paySign: 's' } }
  },
}))

window.WeixinJSBridge = {
  invoke: (name, _, answer) => (done.push(name), answer({ err_msg: 'get_brand_wcpay_request:ok' })),
}
window.AlipayJSBridge = { call: (name, _, answer) => (done.push(name), answer({ resultCode: 9000 })) }
window.ap = { getAuthCode: (_, answer) => answer({ authCode: 'a' }) }

const due: PayOrder = { orderNum: 'A&B', payAmount: 5, orderType: 'order' }
const free: PayOrder = { orderNum: 'R', payAmount: 0, orderType: 'retail_order' }

beforeEach(() => {
  done.length = 0
  setToken('to&ken')
})

const queryIn = (address: string) =>
  new URLSearchParams(new URLSearchParams(address.split('?')[1]).get('query')!)

test.each([wechatAddress, alipayAddress])(
  'text in a payment cannot add parameters to the address, %#',
  addressOf => {
    expect(Object.fromEntries(queryIn(addressOf({ orders: [due], isSplit: 'true&a=1' })))).toEqual({
      payOrders: JSON.stringify([due]),
      isSplit: 'true&a=1',
      xStreamId: 'to&ken',
    })
  },
)

test('sends the token to the payment apps, but not to a page of another site', () => {
  const real = {
    alipayStartApp: 'alipays://platformapi/startapp',
    urlSchemePage: 'https://other.example/#/wxUrlScheme',
  }
  const standIn = { ...settings }
  Object.assign(settings, real)
  const tokens = [alipayAddress, wechatAddress].map(addressOf =>
    queryIn(addressOf({ orders: [due], isSplit: false })).get('xStreamId'),
  )
  const fromShell = wechatQuery({ orders: [due], isSplit: false })
  Object.assign(settings, standIn)
  expect(tokens).toEqual(['to&ken', ''])
  expect(new URLSearchParams(fromShell).get('xStreamId')).toBe('to&ken')
})

type Options = Partial<ConstructorParameters<typeof H5Pay>[0]>
test.each<[Options, boolean, 'payDo' | 'multiPayDo' | 'rePayDo', (string | RegExp)[]]>([
  [
    { payType: 'wx' },
    false,
    'multiPayDo',
    ['zero_pay', /path=\/pagesA\/payment\/repayment&query=isSplit=1&/],
  ],
  [{ payType: 'wx' }, false, 'payDo', ['zero_pay', 'create_pay_order', 'do', 'getBrandWCPayRequest']],
  [{ payType: 'wx', brand: 'family' }, false, 'rePayDo', ['close', 'create', 'do', 'getBrandWCPayRequest']],
  [{ payOrders: [free] }, false, 'payDo', ['zero_pay']],
  [
    {},
    true,
    'multiPayDo',
    ['zero_pay', /^\/cashier\/startapp\?appId=.*&page=pagesA\/payment\/repayment\?.*isSplit=false/],
  ],
  [{}, true, 'payDo', ['zero_pay', 'create_pay_order', 'get_pay_sign multi', 'tradePay']],
  [
    { isSplitPay: true },
    false,
    'multiPayDo',
    ['zero_pay', /#\/alipay\?multi=1&isSplitPay=1&payOrders=.*&xStreamId=to&ken$/],
  ],
  [{}, false, 'payDo', ['zero_pay', 'create_pay_order', /#\/alipay\?code=c1&backUrl=.*#\/home\/orderList$/]],
])('%j, in Alipay %s: %s', async (options, inAlipay, operation, steps) => {
  host.inAlipay = inAlipay
  await new H5Pay({ payType: 'alipay', payOrders: [due, free], ...options })[operation]('')
  expect(done).toEqual(steps.map(step => (typeof step === 'string' ? step : expect.stringMatching(step))))
})
