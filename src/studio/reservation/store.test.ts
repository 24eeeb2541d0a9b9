import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import type { StaffBooking } from './bookings'
import { newReserveOrder } from './records'
import { useReservation } from './store'

beforeEach(() => setActivePinia(createPinia()))

const booking = () => newReserveOrder({ id: 'a', cityId: '1', storeType: 'blue', products: [] })

it('a new booking resets the mode and the prices of an earlier one', () => {
  const reservation = useReservation()
  reservation.begin({
    mode: { from: 'cart' },
    reserveOrderList: [booking()],
    reservePackageRules: [{ id: 70 }],
  })
  reservation.begin({ mode: { purpose: 'lookPhoto' } })
  expect(reservation.mode).toEqual({ purpose: 'lookPhoto', modify: false, from: 'product' })
  expect([reservation.reserveOrderList, reservation.reservePackageRules]).toEqual([[], []])
})

it("accepts an employee's booking without a discount", () => {
  const reservation = useReservation()
  const booking = { storeIds: [], productInfo: [] } as Partial<StaffBooking> as StaffBooking
  reservation.setCrmReserveDataToReserveOrder(booking, undefined, [])
  expect(reservation.discountRules).toEqual([])
})

it('removes the activity when another time is chosen', () => {
  const reservation = useReservation()
  reservation.begin({ reserveOrderList: [booking()] })
  reservation.setReserveInfo('a', {
    storeId: 3,
    time: '2026-12-28 11:00:00',
    isSelected: true,
    activityId: 9,
  })
  expect(reservation.getReservingReservation).toMatchObject({
    isSelected: true,
    activityInfo: { activityId: 9 },
  })
  reservation.setReserveInfo('a', { time: '2026-12-28 13:00:00' })
  expect(reservation.getReservingReservation).toMatchObject({ storeId: 3, isSelected: false })
  expect(reservation.getReservingReservation!.activityInfo).toBeUndefined()
})

it('adds the price numbers of the chosen day', () => {
  const reservation = useReservation()
  const row = (price: number, jxjyPrice = 40) => ({ price, jxjyPrice })
  const node = {
    id: 101,
    name: '',
    minPeopleNum: 1,
    maxPeopleNum: 1,
    photoNum: 1,
    isEntity: false,
    price: row(299),
  }
  reservation.begin({
    reserveNodeMap: { 101: node },
    priceAdjustMap: { 101: { workday: row(269), area: row(299, 50) } },
  })
  const product = {
    productId: 101,
    num: 1,
    peopleNum: 1,
    services: [{ id: 61, serviceId: 61, num: 1, peopleNum: 1 }],
  }
  const numbers = { id: 101, workdayPriceAdjustNo: 'W1', priceAreaPriceAdjustNo: 'A1' }
  const { products, nodes } = reservation.handleAdjustPrice(
    [
      {
        skuId: 101,
        skuPricePayload: numbers,
        // the photo price is the same on all days and must not raise the weekday price
        jxjyPricePayload: { id: 101, priceAreaPriceAdjustNo: 'A2' },
        servicePricePayloadList: [{ id: 61, priceAreaPriceAdjustNo: 'A6' }],
      },
    ],
    [product],
    true,
  )
  expect(products[0]).toMatchObject({
    skuAdjustPriceNo: 'W1',
    skuJxjyAdjustPriceNo: 'A2',
    services: [{ skuAdjustPriceNo: 'A6' }],
  })
  expect(nodes[101].price).toEqual(row(269, 50))
  // the next booking, on another kind of day, starts from the original prices
  expect(reservation.reserveNodeMap[101].price).toEqual(row(299))
})
