import { expect, test } from 'vitest'
import { beijingMoment } from '@/core/time'
import { toOrderReply } from '../../../backend/areas/orders'
import { createChain } from '../../../backend/data'
import { orderBy } from '../../../backend/data/orderSeed'
import { menuRows } from './offers'
import { handleOrderData, type Order } from './records'
import { serviceOrders } from './selfService'

const NOW = beijingMoment('2026-12-26 09:00')
const chain = createChain(NOW)
const seeded = (label: string) => handleOrderData(toOrderReply(chain, orderBy(chain, label)))

test.each<[label: string, change: Partial<Order>, lists: string]>([
  ['goods', { reserveTime: '2026-12-25 10:00' }, ''],
  ['goods', { reserveTime: '2026-12-26 23:00' }, ''],
  ['goods', { reserveTime: '2026-12-27 00:00' }, 'appoint refund'],
  ['goods', { reserveTime: '' }, 'appoint'],
  ['goods', { modifyCount: 1 }, 'appoint refund'],
  ['goods', { isRefund: false }, 'appoint'],
  ['goods', { state: 'submitted' }, 'appoint'],
  ['moved twice', {}, 'refund'],
  ['retake', {}, ''],
  ['store group', {}, 'appoint'],
  ['refunded, goods to return', { modifyCount: 0 }, 'refund'],
  ['refunded, goods to return', { reserveTime: '2026-12-25 10:00' }, 'refund'],
  ['refunded, goods to return', { isRefund: false }, ''],
])('"%s" with %o is listed for "%s"', (label, change, lists) => {
  const orders = [{ ...seeded(label), ...change }]
  const modes = (['appoint', 'refund', undefined] as const).filter(
    mode => serviceOrders(orders, mode, NOW).length,
  )
  expect(modes.map(String).join(' ')).toBe(lists)
})

test('the orders tab offers no refund for a group order of a store', () => {
  expect(menuRows(seeded('store group'), NOW)).not.toContain('refund')
})
