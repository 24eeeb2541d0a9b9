import { round2, sumMoney } from '@/core/money'
import { toAmount } from '@/core/replies'
import type { PayOrder } from '@/studio/order/creation'
import type { Order } from '@/studio/order/records'
import { isClosed } from '@/studio/order/rules'
import { discountRows, type Line } from './blocks/lines'

/** The unpaid part of an order and its goods. Undefined when paid or closed. */
export function toUnpaidOrder(order: Order) {
  const { diffInfo: diff = {}, needPayMoney } = order
  const goods = order.retailOrder.filter(retail => retail.needPayMoney)
  const isUnpaid = order.state === 'submitted'
  if (!isUnpaid && !needPayMoney && !goods.length) return undefined

  // goods that gift cards have paid are settled with their order
  const payable = order.retailOrder.filter(
    retail => retail.num && (retail.needPayMoney || (isUnpaid && retail.state === 'submitted')),
  )
  const payOrders: PayOrder[] = [
    ...(isUnpaid || needPayMoney
      ? [{ orderNum: order.num, payAmount: needPayMoney, orderType: 'order' as const }]
      : []),
    ...payable.map(({ num: orderNum, needPayMoney }) => ({
      orderNum,
      payAmount: needPayMoney,
      orderType: 'retail_order' as const,
    })),
  ]
  const lines: Line[] = [
    ...(diff.productInfo ?? []).map(line => ({
      img: line.productImage,
      title: line.productName,
      price: toAmount(line.productTotalMoney),
    })),
    ...goods
      .flatMap(({ productInfo }) => productInfo)
      .map(({ img, name, productNote, originalPrice, num }) => ({
        img,
        title: name,
        price: originalPrice,
        pieces: [{ name: productNote, num }],
      })),
  ]
  const perPerson = toAmount(diff.peopleDiscountMoney)
  const byRules = round2(toAmount(diff.globalDiscountMoney) - perPerson)
  const byPackages = toAmount(diff.packageDiscountMoney)
  const byGiftCards = sumMoney(
    toAmount(diff.giftCardPayMoney),
    ...goods.map(({ giftCardPayMoney }) => giftCardPayMoney),
  )
  return {
    order,
    payOrders,
    lines,
    money: sumMoney(...payOrders.map(({ payAmount }) => payAmount)),
    coupon: toAmount(diff.couponDeductionMoney) || toAmount(diff.productCardDeductionMoney),
    discounts: [
      ...discountRows(perPerson, byRules, [{ name: '', discount: byPackages }]),
      // so that the lines add up to the total
      { name: '礼品卡支付', amount: byGiftCards },
    ],
  }
}

/** Why nothing is due. The shoot stays when its goods have run out. */
export function reasonNotToPay(order: Order) {
  if (isClosed(order) || order.state === 'canceled') return '订单已关闭'
  const hasClosedGoods = order.retailOrder.some(({ state }) => state === 'close' || state === 'closed')
  return hasClosedGoods ? '商品超时未付款，已关闭' : '订单已支付'
}
