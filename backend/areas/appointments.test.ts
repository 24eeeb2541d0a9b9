import { expect, it } from 'vitest'
import { createChain } from '../data'
import { closeOrder } from '../data/orderLife'
import { freeTimes, fullDay } from '../data/schedule'
import { nextWeekday } from '../data/times'
import { STAFF_LINK_TOKEN } from '../data/staffRules'
import { appointments } from './appointments'
import { storeBy } from './city'

const MONDAY = nextWeekday(1, 2)

function setUp() {
  const chain = createChain()
  const order = chain.orders.find(({ hasWorkdayPrice }) => hasWorkdayPrice)!
  const move = (storeId: number, reserveTime: string) =>
    appointments['POST /appointment_platform/order/order/change_appointment']({
      chain,
      token: STAFF_LINK_TOKEN,
      data: { orderNo: order.orderNo, storeId, reserveTime },
      logIn() {},
    })
  return { chain, order, move }
}

it.each([
  [
    'a day that is full everywhere',
    104,
    `${fullDay()} 14:00`,
    { message: expect.stringContaining('被约走') },
  ],
  ['a store that rests on Mondays', 169, `${MONDAY} 14:00`, { message: expect.stringContaining('被约走') }],
  ['the past', 104, '2020-01-06 14:00', { message: expect.stringContaining('被约走') }],
  ['a store of another line', 105, `${MONDAY} 14:00`, { message: expect.stringContaining('无法拍摄') }],
  ['a weekend', 104, `${nextWeekday(0)} 14:00`, { code: 43369112104 }],
  ['a weekend in another store', 101, `${nextWeekday(0)} 14:00`, { code: 43369112105 }],
])('an order with a workday price cannot move to %s', (_, storeId, time, refusal) => {
  expect(() => setUp().move(storeId, time)).toThrow(expect.objectContaining(refusal))
})

it('an order can be moved six times, and a closed order frees its slot', () => {
  const { chain, order, move } = setUp()
  for (let count = 0; count < 6; count++) move(102, `${MONDAY} ${count % 2 ? '14:00' : '10:00'}`)
  move(102, `${MONDAY} 14:00:00`)
  expect(() => move(102, `${MONDAY} 10:00`)).toThrow('修改次数已达上限')

  const free = () => freeTimes(chain, storeBy(chain, 102), MONDAY)
  expect(free()).not.toContain('14:00')
  closeOrder(chain, order)
  expect(free()).toContain('14:00')
})
