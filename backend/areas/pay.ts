import type { GroupOrderReply } from '../../src/studio/order/group'
import type { OfflineOrderReply } from '../../src/studio/order/offline'
import type { PayLinkReply, SignReply } from '../../src/studio/pay/records'
import { billsOf, billsOfCode, payBills, totalOf } from '../data/bills'
import { LINK_STORE, type PayCode } from '../data/payLinks'
import { type Call, customerOf, Refusal, type Replies } from '../reply'

const PAY = '/appointment_platform/order/pay'
const FAMILY_PAY = '/project_family/order/pay'
const LINKED = '/appointment_platform/order/order_other'

type Orders = PayCode['orders']
const namedOrder = ({ data }: Call): Orders => [{ orderNum: data.orderNo, orderType: 'order' }]

export const pay: Replies = {
  [`POST ${PAY}/zero_pay`]: call => settle(call, call.data.orders),
  [`POST ${PAY}/create_pay_order`]: call => openPayCode(call, call.data.orders),
  [`POST ${PAY}/close_pay_order`]: call => closePayCodes(call, call.data.orders),
  [`POST ${FAMILY_PAY}/zero`]: call => settle(call, namedOrder(call)),
  [`POST ${FAMILY_PAY}/create`]: call => openPayCode(call, namedOrder(call)),
  [`POST ${FAMILY_PAY}/close`]: call => closePayCodes(call, namedOrder(call)),

  [`POST ${PAY}/get_pay_sign`]: (call): SignReply =>
    call.data.paymentType === 'PaymaxAlipay'
      ? { prePayId: payable(call, call.data.code) }
      : { payInfo: sign(call, call.data.code) },
  'POST /payment_getway/v2/payment/do': (call): SignReply => ({ payInfo: sign(call, call.data.paymentStr) }),
  'GET /payment_getway/paymentLink/do': (call): SignReply => ({ ext: sign(call, call.data.code) }),
  'GET /user_auth/code2SessionByCode': call => {
    const { userId } = customerOf(call)
    return { openid: `wechat-${userId}`, unionid: `union-${userId}` }
  },

  'GET /payment_getway/paymentLink/info': ({ chain, data }): PayLinkReply =>
    byCode(chain.payLinks, data.code).info,
  [`GET ${LINKED}/encode_group_order_detail`]: ({ chain, data }): GroupOrderReply =>
    byCode(chain.groupOrders, data.groupOrderNum),
  [`GET ${LINKED}/encode_offline_order_detail`]: ({ chain, data }): OfflineOrderReply => {
    const { orderNo, status, money, realMoney, name } = byCode(chain.offlineOrders, data.encodeOrderNum)
    return { orderNo, status, money, realMoney, ...LINK_STORE, item: { OfflineOrderItemId: 1, name } }
  },
}

function byCode<Linked extends { code: string }>(all: Linked[], code: string) {
  const found = all.find(linked => linked.code === code)
  if (!found) throw new Refusal('没有找到这个订单')
  return found
}

function settle(call: Call, orders: Orders) {
  const bills = billsOf(call.chain, orders, customerOf(call).userId)
  if (totalOf(bills) > 0) throw new Refusal('这个订单还需要付款')
  payBills(call.chain, bills, 'none')
  return true
}

function openPayCode(call: Call, orders: Orders) {
  const { chain, data } = call
  const { userId } = customerOf(call)
  if (totalOf(billsOf(chain, orders, userId)) !== data.payMoney)
    throw new Refusal('支付金额有变化，请重新打开页面')
  const code = `pay-${chain.payCodes.size + 1}`
  chain.payCodes.set(code, { orders, userId })
  return { code }
}

function closePayCodes(call: Call, orders: Orders) {
  customerOf(call)
  const numbers = orders.map(({ orderNum }) => orderNum)
  for (const payCode of call.chain.payCodes.values())
    if (payCode.orders.some(({ orderNum }) => numbers.includes(orderNum))) payCode.isClosed = true
  return true
}

function payable({ chain }: Call, code: string) {
  billsOfCode(chain, code)
  return code
}

/** The `package` carries the code for the cashier page, so that a test can pay in WeChat's place. */
const sign = (call: Call, code: string) => ({
  appId: 'wx-stand-in',
  timeStamp: Math.floor(Date.now() / 1000),
  nonceStr: 'stand-in',
  package: `prepay_id=${payable(call, code)}`,
  signType: 'RSA',
  paySign: 'stand-in',
})
