import { compact, sortBy } from 'es-toolkit'
import type { Chain } from '../data'
import type { Order } from '../data/orders'
import { advance, handOverGoods, nextStep, waitingGoods } from '../data/studioWork'
import type { Desk, DeskRow, Tour } from './sections'

export const orderDesk: Desk = {
  title: 'Orders',
  rows: chain =>
    sortBy(chain.orders, ['createdAt'])
      .reverse()
      .map(order => toRow(chain, order)),
}

function toRow(chain: Chain, order: Order): DeskRow {
  const { orderNo, label, status, pendingStatus } = order
  const customer = chain.customers.find(({ userId }) => userId === order.userId)
  const step = nextStep(order)
  return {
    id: orderNo,
    cells: [
      compact([customer?.profile.name ?? 'no customer', orderNo, label]),
      compact([status, pendingStatus]),
    ],
    link: linkOf(order),
    buttons: compact([
      step && { text: step.name, press: () => advance(chain, order) },
      waitingGoods(order).length > 0 && { text: 'Hand over the goods', press: () => handOverGoods(order) },
    ]),
  }
}

/** The link that the studio would send to the customer. */
function linkOf({ userId, orderId, orderNo, birthGift }: Order) {
  if (!userId) return { text: "Bind it (needs WeChat's user agent)", to: `/#/bindOrder/${orderNo}` }
  if (birthGift === 'waiting') return { text: 'Exchange the birthday gift', to: `/#/convertBirth/${orderId}` }
}

export const orderTour: Tour = {
  title: 'Orders',
  rows: ({ orders }) => [
    { what: 'Shoot, retouch, pay a refund, hand goods over', link: '/back-office/' },
    ...orders
      .filter(({ label }) => label === 'today')
      .map(({ orderNo }) => ({
        what: 'A booked shoot',
        value: '林小满',
        link: `/#/waitShooting/1/${orderNo}`,
      })),
    { what: 'Reminders without an order', link: '/#/shootingRemind?productIds=100401,100101&storeId=101' },
  ],
}
