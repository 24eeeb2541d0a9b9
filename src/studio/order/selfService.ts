import type { Order } from './records'
import { hasShoot, hasShootDayCome, offersRefund } from './rules'
import type { OrderState } from './vocabulary'

// The two order lists of customer service: one to change the time, one for refunds.

const FILTERS = {
  appoint: order => hasShoot(order) && order.modifyCount < 2,
  refund: order =>
    offersRefund(order) &&
    (order.state === 'closed_by_refund' || (order.state === 'wait_shooting' && !!order.reserveTime)),
} satisfies Record<string, (order: Order) => boolean>

type ServiceMode = keyof typeof FILTERS

export const serviceOrders = (orders: Order[], mode: ServiceMode | undefined, now: number) =>
  orders.filter(order => mode && !hasShootDayCome(order, now) && !order.isRetakeOrder && FILTERS[mode](order))

const SHOWN_AS_CLOSED: OrderState[] = [
  'closed_by_refund',
  'closed',
  'closed_by_turn_out',
  'canceled',
  'submitted',
]

export const serviceStateText = ({ state, stateText }: Order) =>
  SHOWN_AS_CLOSED.includes(state) ? '已关闭' : stateText
