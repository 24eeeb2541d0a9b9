import { beijingMoment } from '../../src/core/time'
import type { BirthGiftReply, ExchangedRetailReply } from '../../src/studio/order/pickUp'
import { GIFT } from '../data/membership'
import type { Order } from '../data/orders'
import { PICTURES } from '../data/pictures'
import { DAY, timeText } from '../data/times'
import { customerOf, Refusal, type Replies } from '../reply'
import { ordersOf, retailOrderOf } from './ownOrders'

/** 30 days after the shoot. */
export const lastPickUp = ({ reserveTime }: Order) => timeText(beijingMoment(reserveTime) + 30 * DAY)

/** Goods that the customer collects in a store with a code. */
export const pickUp: Replies = {
  'GET /appointment_platform/order/order_other/get_retail_order_code': call => {
    const retail = retailOrderOf(call, call.data.orderNo)
    if (retail.status !== 'paid') throw new Refusal('这个订单没有可以提的货')
    const order = ordersOf(call).find(({ retailOrders }) => retailOrders?.includes(retail))!
    return { code: `QHT${retail.orderId}`, expireTime: lastPickUp(order) }
  },

  'GET /appointment_platform/user/user_member/get_birth_gift': (
    call,
  ): (BirthGiftReply & { host: string }) | undefined => {
    if (customerOf(call).level === 'v1') return undefined
    const sku = [{ name: GIFT.size, image: GIFT.path }]
    return { host: PICTURES, productName: GIFT.name, money: GIFT.money, sku }
  },

  'GET /project_crm/mobile/milestone_welfare/get_exchanged_retail_info': (call): ExchangedRetailReply => {
    const { welfareId, orderNo } = call.data
    const exchanged = customerOf(call).rewards.find(
      ({ rewardId, code }) => rewardId === Number(welfareId) && code === (orderNo ?? code),
    )
    const reward = call.chain.rewards.find(({ rewardId }) => rewardId === exchanged?.rewardId)
    if (!exchanged || reward?.kind !== 'retail') throw new Refusal('没有找到这份礼物')
    return {
      code: exchanged.code,
      expire_time: exchanged.validUntil,
      retail_prods: [
        {
          product_name: reward.name,
          name: '会员福利',
          image: PICTURES + reward.path,
          sale_price: reward.points / 10,
        },
      ],
    }
  },
}
