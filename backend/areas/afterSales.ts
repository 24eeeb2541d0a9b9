import type { BirthGiftReply, ExchangedRetailReply } from '../../src/studio/order/pickUp'
import type { RefundReasonReply } from '../../src/studio/order/refundReasons'
import { round2 } from '../../src/core/money'
import { addGiftMoney, giftTotal } from '../data/giftMoney'
import { GIFT } from '../data/membership'
import { closeOrder } from '../data/orderLife'
import { PICTURES } from '../data/pictures'
import { DAY, timeText } from '../data/times'
import { customerOf, Refusal, type Replies } from '../reply'
import { orderOf, retailOrderOf } from './ownOrders'

const ORDER = '/appointment_platform/order'
const RETAIL = '/appointment_platform/retail_order/retail_order'

const REASONS: RefundReasonReply[] = [
  { refundReasonId: 1, option: '不想拍了' },
  { refundReasonId: 2, option: '选错了产品' },
]

/** Refunds, and goods that are picked up in a store. */
export const afterSales: Replies = {
  [`GET ${ORDER}/order/refund_reason`]: (): RefundReasonReply[] => REASONS,
  [`POST ${ORDER}/refund/create_refund`]: call => {
    const order = orderOf(call)
    if (order.status !== 'wait_shooting') throw new Refusal('这个订单不能退款')
    order.refundAccount = call.data.userAccount
    if (call.data.isFastRefund) {
      closeOrder(call.chain, order, 'closed_by_refund')
      addGiftMoney(customerOf(call), { own: round2(order.realMoney - giftTotal(order.giftMoney)) })
    } else order.status = 'refunding'
    return true
  },
  [`POST ${ORDER}/refund/update_account`]: call => {
    const order = orderOf(call)
    if (order.status !== 'refunding') throw new Refusal('这个订单不在退款中')
    order.refundAccount = call.data.userAccount
    return true
  },
  [`GET ${ORDER}/refund/refund_result`]: call => {
    const { status, refundAccount } = orderOf(call)
    return { refundSuccess: status === 'closed_by_refund', account: refundAccount }
  },

  [`GET ${RETAIL}/retail_order_refund_reason`]: () => [{ category: 'unwanted', option: '不想要了' }],
  [`POST ${RETAIL}/retail_order_refund`]: call => {
    const retail = retailOrderOf(call, call.data.retailOrderNo)
    if (retail.status !== 'paid') throw new Refusal('这个订单不能退款')
    retail.status = 'closed_by_refund'
    if (retail.giftMoney) addGiftMoney(customerOf(call), retail.giftMoney)
    return true
  },

  [`GET ${ORDER}/order_other/get_retail_order_code`]: call => {
    const retail = retailOrderOf(call, call.data.orderNo)
    if (retail.status !== 'paid') throw new Refusal('这个订单没有可以提的货')
    return { code: `QHT${retail.orderId}`, expireTime: timeText(Date.now() + 30 * DAY) }
  },
  'GET /appointment_platform/user/user_member/get_birth_gift': (
    call,
  ): (BirthGiftReply & { host: string }) | undefined =>
    customerOf(call).level === 'v1'
      ? undefined
      : {
          host: PICTURES,
          productName: GIFT.name,
          money: GIFT.money,
          skus: [{ name: GIFT.size, image: GIFT.path }],
        },
  'GET /project_crm/mobile/milestone_welfare/get_exchanged_retail_info': (call): ExchangedRetailReply => {
    const reward = customerOf(call).rewards.find(({ rewardId }) => rewardId === Number(call.data.welfareId))
    if (!reward) throw new Refusal('没有找到这份礼物')
    return {
      code: reward.code,
      expire_time: reward.validUntil,
      retail_prods: [
        { product_name: GIFT.name, name: GIFT.size, image: PICTURES + GIFT.path, sale_price: GIFT.money },
      ],
    }
  },

  'POST /project_dorvek/user/user/create_guest_information_h5': ({ chain, data }) =>
    chain.guests.push(data) > 0,
}
