import { type Call, customerOf, Refusal } from '../reply'

/** The customer's orders, newest first. */
export function ordersOf(call: Call) {
  const { userId } = customerOf(call)
  return call.chain.orders.filter(order => order.userId === userId)
}

/** The order that the call names; calls use different field names for its number. */
export function orderOf(call: Call) {
  const { orderNo, orderNum = orderNo, orderId } = call.data
  const order = ordersOf(call).find(own =>
    orderNum ? own.orderNo === orderNum : own.orderId === Number(orderId),
  )
  if (!order) throw new Refusal('没有找到这个订单')
  return order
}

export function retailOrderOf(call: Call, retailOrderNo: string) {
  const goods = ordersOf(call).flatMap(({ retailOrders = [] }) => retailOrders)
  const retail = goods.find(({ orderNo }) => orderNo === retailOrderNo)
  if (!retail) throw new Refusal('没有找到这个订单')
  return retail
}
