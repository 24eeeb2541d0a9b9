import type { Chain } from '.'
import { rewardShoot } from './members'
import type { Order } from './orders'
import { scene, type Setting } from './pictures'
import { variantOfSku } from './products'
import { payRefund } from './refunds'
import { timeText } from './times'

// The staff's work on an order. Each step is a button in the back office.

interface Step {
  /** The button's text. */
  name: string
  take: (order: Order, chain: Chain, now: string) => void
}

const stepTo = (name: string, pendingStatus: Order['pendingStatus'], more?: Step['take']): Step => ({
  name,
  take(order, chain, now) {
    Object.assign(order, { status: 'working', pendingStatus })
    more?.(order, chain, now)
  },
})

const finishViewing = stepTo('Finish the viewing', 'finish_look_photo', (order, { customers }) => {
  order.status = 'finished'
  order.delivery = { isShare: true, ...order.delivery }
  const customer = customers.find(({ userId }) => userId === order.userId)
  if (customer) rewardShoot(customer, order.realMoney)
})

/** By the order's state; for an order in work, by its stage. */
const STEPS: Partial<Record<string, Step>> = {
  wait_shooting: stepTo('Sign in', 'wait_make_up', (order, _, now) => (order.reserveTime = now)),
  wait_make_up: stepTo('Begin the make-up', 'make_up'),
  make_up: stepTo('Finish the make-up', 'wait_photography'),
  wait_photography: stepTo('Shoot', 'repair_photo', (order, chain) => (order.photos = shoot(chain, order))),
  repair_photo: stepTo(
    'Finish retouching',
    'wait_looking',
    (order, _, now) => (order.viewing = { noticeTime: now }),
  ),
  wait_looking: finishViewing,
  picture_online: finishViewing,
  refunding: { name: 'Pay the refund', take: (order, chain) => payRefund(chain, order) },
}

export const nextStep = ({ status, pendingStatus }: Order) =>
  STEPS[status === 'working' ? (pendingStatus ?? '') : status]

export function advance(chain: Chain, order: Order) {
  const step = nextStep(order)
  if (!step) throw new Error(`The studio has nothing to do about an order that is ${order.status}.`)
  order.advancedAt = timeText(Date.now())
  step.take(order, chain, order.advancedAt)
}

/** Three photos per product, the first before the product's own backdrop. */
const shoot = ({ products }: Chain, { orderId, lines }: Order) =>
  lines
    .flatMap(({ skuId }) => {
      const [own, people] = variantOfSku(products, skuId)!.product.setting.split('/')
      const backdrops = [...new Set([own, 'cool', 'film', 'taupe'])].slice(0, 3)
      const shape = people.includes('+') ? 'wide' : 'portrait'
      return backdrops.map(backdrop => ({ skuId, path: scene(`${backdrop}/${people}` as Setting, shape) }))
    })
    .map((photo, index) => ({ ...photo, photoId: orderId * 100 + index + 1 }))

export const waitingGoods = ({ retailOrders = [] }: Order) =>
  retailOrders.filter(({ status }) => status === 'paid')

export function handOverGoods(order: Order) {
  for (const retail of waitingGoods(order)) retail.status = 'finished'
}
