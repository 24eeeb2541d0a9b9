import { partition, sum, xor } from 'es-toolkit'
import { round2, sumMoney } from '../../src/core/money'
import { beijingMoment } from '../../src/core/time'
import { isUsable, toCoupon } from '../../src/studio/coupon/records'
import type { FormModuleReply } from '../../src/studio/order/api'
import type { CreationReply, CreationRequest } from '../../src/studio/order/creation'
import type { PaidOrderReply } from '../../src/studio/order/reply'
import type { Chain } from '../data'
import { PREGNANCY_PRODUCT } from '../data/checkout'
import type { Coupon } from '../data/coupons'
import type { Customer } from '../data/customers'
import { spendGiftMoney } from '../data/giftMoney'
import { ARTICLES } from '../data/olderCatalogue'
import { dueOf } from '../data/orderLife'
import type { Order, OrderLine, RetailOrder } from '../data/orders'
import { article, PICTURES } from '../data/pictures'
import { variantOfSku } from '../data/products'
import { canShoot, requireFreeSlot } from '../data/schedule'
import { dateText, timeText } from '../data/times'
import { type Call, customerOf, Refusal, type Replies } from '../reply'
import { storeBy } from './city'
import { toCouponReply } from './coupon'
import { type OrderRequest, priceChanged, priceOrder } from './orderPrice'
import { toOrderReply } from './orders'
import { ordersOf } from './ownOrders'

export const checkout: Replies = {
  'POST /appointment_platform/common/config/form_content': (call): FormModuleReply[] => {
    const { name, birth, sex } = customerOf(call).profile
    const asksForWeek = (call.data.productIds as number[]).some(
      skuId => variantOfSku(call.chain.products, skuId)?.product.spuId === PREGNANCY_PRODUCT,
    )
    const components = [
      {
        componentName: 'username',
        label: '称呼',
        placeholder: '请输入您的称呼',
        value: name,
        tips: '到店时这样叫您',
      },
      { componentName: 'birthday', label: '生日', placeholder: '请选择您的生日', value: birth },
      { componentName: 'sex', label: '性别', placeholder: '请选择您的性别', value: sex },
      { componentName: 'phone', label: '手机号', placeholder: '请输入拍摄人的手机号' },
      ...(asksForWeek
        ? [{ componentName: 'gestational_weeks', label: '孕周', placeholder: '请选择您的孕周' }]
        : []),
    ]
    return [{ module: 'order_shoot_user_info', components }].filter(({ module }) =>
      call.data.modules.includes(module),
    )
  },

  'POST /appointment_platform/order/order/create_multi_order': (call): CreationReply => {
    const { chain } = call
    const customer = customerOf(call)
    const drafts: Draft[] = []
    for (const request of (call.data as CreationRequest).orders) drafts.push(toDraft(call, request, drafts))
    if (!drafts.length) throw new Refusal('还没有要预约的产品')
    // try on a copy first, so that nothing is taken when one order fails
    takeGiftMoney(structuredClone(customer), drafts)
    takeGiftMoney(customer, drafts)

    for (const { coupon } of drafts) if (coupon) coupon.isUsed = true
    const orders = drafts.map(({ order }) =>
      Object.assign(order, { aggregateOrderNo: `A${drafts[0].order.orderNo}` }),
    )
    chain.orders.unshift(...orders)
    return {
      isSplitPay: new Set(orders.map(({ storeId }) => storeId)).size > 1,
      orders: orders.map(toCreated),
    }
  },

  'POST /appointment_platform/order/order/order_pay_after_detail': (call): PaidOrderReply[] =>
    (call.data.orderNums as string[])
      .flatMap(number => ordersOf(call).filter(({ orderNo }) => orderNo === number))
      .map(order => {
        const reply = toOrderReply(call.chain, order)
        const wxGroupImg =
          order.storeId === STORE_WITH_GROUP ? `${PICTURES}/app/store-group-code.png` : undefined
        return { ...reply, storeInfo: { ...reply.storeInfo, wxGroupImg } }
      }),
}

const STORE_WITH_GROUP = 101

/** A checked order and what it will take from the customer. */
interface Draft {
  order: Order
  request: OrderRequest
  coupon?: Coupon
}

function toDraft(call: Call, request: OrderRequest, earlier: Draft[]): Draft {
  const { userInfo, platform, channel } = call.data as CreationRequest
  const chain = { ...call.chain, orders: [...earlier.map(({ order }) => order), ...call.chain.orders] }
  const store = storeBy(chain, request.storeId!)
  if (!request.products.length) throw new Refusal('还没有要预约的产品')
  if (!request.products.every(({ productId }) => canShoot(chain, store, productId)))
    throw new Refusal(`${store.storeName}不能拍摄所选的产品，请换一家门店`)
  requireFreeSlot(chain, store, request.reserveTime)

  const isByStaff = channel === 1
  const { coupon, record } = couponOf(call, request, earlier)
  const { price, nodes, lines } = priceOrder(chain, request, {
    coupon: isByStaff ? undefined : record,
    isByStaff,
  })
  if (coupon && !price.couponId) throw new Refusal('这张优惠券不能用于所选的产品')
  const { money, productDiscountIds = [] } = request.orderDiscount
  if (price.price !== money || xor(price.discountRules, productDiscountIds).length) throw priceChanged()

  const realMoney = round2(price.price - price.retailProdPrice)
  const { giftCardMoney, retailGiftCardMoney } = request
  const isWithin = (part: number, whole: number) => part >= 0 && part <= whole
  if (!isWithin(giftCardMoney, realMoney) || !isWithin(retailGiftCardMoney, price.retailProdPrice))
    throw new Refusal('礼品卡金额超过了订单金额')

  const orderId = nextOrderId(chain)
  const number = `${dateText(Date.now()).replaceAll('-', '')}${orderId}`
  const articles = lines.flatMap(({ item, base, services }) =>
    item.isEntity
      ? [{ id: item.id, num: item.num, amount: base }]
      : services.filter(({ isEntity }) => isEntity),
  )
  const order: Order = {
    orderId,
    orderNo: `QH${number}`,
    userId: customerOf(call).userId,
    storeId: store.storeId,
    status: 'submitted',
    createdAt: timeText(Date.now()),
    reserveTime: timeText(beijingMoment(request.reserveTime)),
    lines: lines
      .filter(({ item }) => !item.isEntity)
      .map(({ item, base, services }): OrderLine => ({
        skuId: item.id,
        price: sumMoney(base, ...services.map(({ amount, isEntity }) => (isEntity ? 0 : amount))),
        people: item.peopleNum,
        num: item.num,
        subPackageId: item.subPackageId,
        extraPhotos: sum(Object.values(item.jxjyNum)),
        services: item.services
          .filter(({ isEntity }) => !isEntity)
          .map(({ id, num, peopleNum }) => ({
            serviceId: id,
            name: nodes[id].name,
            num: Number(num),
            peopleNum,
          })),
      })),
    money: round2(price.originalPrice - price.retailProdPrice),
    realMoney,
    photos: [],
    shooter: {
      userName: userInfo.userName,
      userBirthday: userInfo.userBirthday,
      userSex: userInfo.userSex,
      contact: userInfo.contact || (userInfo.userPhone ?? ''),
    },
    note: request.note,
    platform,
    hasWorkdayPrice: lines.some(({ item }) => nodes[item.id]?.price?.from === 'workday'),
    activityId: request.activityInfo?.activityId,
    discounts: {
      couponId: coupon?.couponId,
      coupon: record?.productCoupon ? 0 : price.couponDiscount,
      productCard: record?.productCoupon ? price.couponDiscount : 0,
      package: price.packageDiscount,
      people: price.addDiscount,
      rules: sumMoney(price.ruleDiscount, price.addDiscount),
    },
    retailOrders: articles.length ? [toRetailOrder(orderId + 1, `QHR${number}`, articles)] : [],
  }
  return { order, request, coupon }
}

/** Above all seeded ids, and two apart: the goods of an order get the id behind it. */
const nextOrderId = ({ orders }: Chain) => Math.max(20_000, ...orders.map(({ orderId }) => orderId)) + 2

function couponOf(
  call: Call,
  { orderDiscount: { couponId, productCardId } }: OrderRequest,
  earlier: Draft[],
) {
  if (!couponId && !productCardId) return {}
  if (couponId && productCardId) throw new Refusal('一个订单只能使用一张优惠券')
  const coupon = customerOf(call).coupons.find(own => own.couponId === (couponId || productCardId))
  const record = coupon && toCoupon(toCouponReply(call, coupon), Date.now())
  if (!record) throw new Refusal('没有找到这张优惠券')
  if (!isUsable(record, Date.now())) throw new Refusal('这张优惠券已经用过或者过期了')
  if (earlier.some(draft => draft.coupon === coupon)) throw new Refusal('一张优惠券只能用于一个订单')
  return { coupon, record }
}

function toRetailOrder(
  orderId: number,
  orderNo: string,
  wanted: { id: number; num: number; amount: number }[],
): RetailOrder {
  const articles = wanted.map(({ id, num, amount }) => {
    const { name, skuName, kind } = ARTICLES.find(({ skuId }) => skuId === id)!
    const image = PICTURES + article(kind, 'cool/xiaotang')
    return { skuId: id, name, skuName, image, price: round2(amount), num }
  })
  const money = sumMoney(...articles.map(({ price }) => price))
  return { orderId, orderNo, status: 'submitted', money, realMoney: money, articles }
}

/** Orders that exclude a company's gift money are paid first, while the customer's own is left. */
function takeGiftMoney(customer: Customer, drafts: Draft[]) {
  const [special, plain] = partition(drafts, ({ coupon }) => !!coupon?.isSpecial)
  for (const { order, request, coupon } of [...special, ...plain]) {
    const ownOnly = coupon?.isSpecial
    order.giftMoney = spendGiftMoney(customer, request.giftCardMoney, { ownOnly })
    for (const retail of order.retailOrders ?? [])
      retail.giftMoney = spendGiftMoney(customer, request.retailGiftCardMoney, { ownOnly })
  }
}

const toCreated = (order: Order) => ({
  orderId: order.orderId,
  orderNo: order.orderNo,
  storeId: order.storeId,
  payMoney: dueOf(order).toFixed(2),
  aggregateOrderNo: order.aggregateOrderNo,
  retailOrders: order.retailOrders?.map(retail => ({
    orderId: retail.orderId,
    retailOrderNum: retail.orderNo,
    payMoney: dueOf(retail).toFixed(2),
  })),
})
