import { range } from 'es-toolkit'
import { beijingMoment } from '../../src/core/time'
import { daysFrom, isWeekend, weekday } from '../../src/studio/reservation/days'
import { Refusal } from './refusal'
import type { Chain } from '.'
import { isClosed as hasEnded } from './orderLife'
import type { Order } from './orders'
import { styleOf } from './products'
import { RETAIL } from './selectors'
import { DAY, dateText, nextWeekday, timeText } from './times'

// All replies about days, stores and slots use this schedule. Free times are computed from the orders.

export type Store = Chain['stores'][number]

export const holiday = () => nextWeekday(3, 7)
/** A day on which every store is full. */
export const fullDay = () => nextWeekday(4, 7)

/** Weekends and holidays, without the weekday price. A time may follow the date. */
export const isRestDay = (time: string) => isWeekend(time) || time.startsWith(holiday())

/** The days from `dateStart` to `dateEnd`, both included. */
export function daysOf({ dateStart, dateEnd }: { dateStart?: string; dateEnd?: string }) {
  const [first, last] = [dateStart, dateEnd].map(day => day?.slice(0, 10) ?? dateText(Date.now()))
  const count = (beijingMoment(last) - beijingMoment(first)) / DAY + 1
  if (!(count > 0 && count < 400)) throw new Refusal('日期有误')
  return daysFrom(first, count)
}

const CLOSED_ON_MONDAYS = '下沙店'

export const isClosed = ({ storeName, startBusiness = '' }: Store, date: string) =>
  date < startBusiness.slice(0, 10) || (storeName === CLOSED_ON_MONDAYS && weekday(date) === 1)

/** Every half hour of the opening time: "10:00", "10:30" … */
export const timesOf = ({ startAppointmentTime, stopAppointmentTime }: Store) =>
  range(parseInt(startAppointmentTime), parseInt(stopAppointmentTime)).flatMap(hour => [
    `${hour}:00`,
    `${hour}:30`,
  ])

/** A number from 0 to 99 for each weekday and text, so that tests find the same free times in any week. */
export function pseudoRandom(date: string, text: string) {
  const letters = [...`${weekday(date)}${text}`]
  const hash = letters.reduce((sum, letter) => (sum * 131 + letter.charCodeAt(0)) % 1_000_003, 7)
  return (hash ** 2 % 9973) % 100
}

/** Walk-in customers take no places at these times, so that some are left beside the seeded orders. */
const KEPT_TIMES = ['10:00', '14:00']

/** Places that walk-in customers leave free. */
function placesForApp({ storeId }: Store, date: string, time: string) {
  if (date === fullDay()) return 0
  const places = range(1 + (storeId % 3))
  if (KEPT_TIMES.includes(time)) return places.length
  const demand = isRestDay(date) ? 60 : 35
  return places.filter(place => pseudoRandom(date, `${storeId}${time}${place}`) >= demand).length
}

// unpaid orders are closed after 30 minutes, before each reply
const holdsPlace = (order: Order) => !hasEnded(order)

export const isPast = (date: string, time: string) => `${date} ${time}` <= timeText(Date.now()).slice(0, 16)

/** Free places of a slot. Pass an order that is being moved, so that it does not block itself. */
export function placesLeft(chain: Chain, store: Store, date: string, time: string, moved?: Order) {
  if (isPast(date, time) || isClosed(store, date) || !timesOf(store).includes(time)) return 0
  const here = chain.orders.filter(
    order => order.storeId === store.storeId && order.reserveTime.startsWith(`${date} ${time}`),
  )
  const left =
    placesForApp(store, date, time) - here.filter(order => order !== moved && holdsPlace(order)).length
  return Math.max(left, moved && here.includes(moved) ? 1 : 0)
}

export const freeTimes = (chain: Chain, store: Store, date: string, moved?: Order) =>
  timesOf(store).filter(time => placesLeft(chain, store, date, time, moved))

/** Splits "2026-12-28 11:00", with or without seconds. */
export const dayAndTime = (moment: unknown) =>
  [String(moment).slice(0, 10), String(moment).slice(11, 16)] as const

export const slotTaken = () => new Refusal('这个时间刚刚被约走了，请换一个时间')

/** Refuses when the slot is full. */
export function requireFreeSlot(chain: Chain, store: Store, reserveTime: string, moved?: Order) {
  if (!placesLeft(chain, store, ...dayAndTime(reserveTime), moved)) throw slotTaken()
}

/** Products that a store has no set for. */
const NOT_SHOT: Record<string, string[]> = { 城西店: ['情侣日常'] }

/** A store shoots the products of its brand line that it has a set for, and sells all goods. */
export const canShoot = (chain: Chain, store: Store, skuId: number) =>
  RETAIL.some(({ id }) => id === skuId) ||
  chain.products.some(
    ({ line, name, variants }) =>
      line === store.storeType &&
      !NOT_SHOT[store.storeName]?.includes(name) &&
      variants.some(variant => variant.skuId === styleOf(skuId)),
  )

/** The same for a whole product. */
export const offers = (chain: Chain, store: Store, product: Chain['products'][number]) =>
  canShoot(chain, store, product.variants[0].skuId)
