import { beijingMoment } from '../../src/core/time'
import type { Draft, Order } from './orders'
import { ordersInEveryState } from './orderSeed'
import type { Viewing } from './orderTraits'
import { scene, type Setting } from './pictures'
import { type Product, variantBy } from './products'
import { DAY, dayAt, MINUTE, nextWeekday, timeText } from './times'

/** Newest first within a customer. */
export function createOrders(now: number, products: Product[]): Order[] {
  return [
    ...ordersOfXiaoman(now),
    ...ordersOfOthers(now),
    ...appointmentsOfXiaoman(now),
    ...ordersInEveryState(now),
  ]
    .map(({ created, reserved, skuIds, people = 1, discount = 0, photos = [], ...order }, index) => {
      const orderId = 9001 + index
      const lines = skuIds.map(skuId => ({ skuId, price: variantBy(products, skuId).variant.price, people }))
      const money = lines.reduce((sum, { price }) => sum + price, 0)
      return {
        ...order,
        orderId,
        orderNo: `QH${timeText(created).slice(0, 10).replaceAll('-', '')}${orderId}`,
        createdAt: timeText(created),
        reserveTime: timeText(reserved),
        lines,
        money,
        realMoney: money - discount,
        photos: photos.map((setting, position) => ({
          photoId: orderId * 100 + position + 1,
          // the profile tab shows a family's photo upright
          path: scene(setting, setting.includes('+') && people < 3 ? 'wide' : 'portrait'),
          skuId: skuIds[0],
        })),
      }
    })
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
}

const ordersOfXiaoman = (now: number): Draft[] => [
  {
    userId: 1,
    storeId: 101,
    label: 'unpaid',
    status: 'submitted',
    created: now - 2 * MINUTE,
    reserved: dayAt(now, 5, 14),
    skuIds: [100601],
    people: 2,
  },
  {
    userId: 1,
    storeId: 101,
    label: 'waiting, with a charm product',
    status: 'wait_shooting',
    created: now - DAY,
    reserved: dayAt(now, 2, 10),
    skuIds: [100401, 100101],
    discount: 30,
  },
  {
    userId: 1,
    storeId: 102,
    label: 'retouching',
    status: 'working',
    pendingStatus: 'repair_photo',
    created: now - 6 * DAY,
    reserved: dayAt(now, -1, 15),
    skuIds: [100701],
    photos: ['peach/xiaotang'],
  },
  {
    userId: 1,
    storeId: 105,
    label: 'ready to view',
    status: 'working',
    pendingStatus: 'wait_looking',
    created: now - 12 * DAY,
    reserved: dayAt(now, -4, 11),
    skuIds: [200101],
    photos: ['taupe/xiaotang', 'film/xiaotang'],
    viewing: { noticeTime: timeText(now - 2 * DAY) },
  },
  {
    userId: 1,
    storeId: 107,
    label: 'finished, family line',
    status: 'finished',
    pendingStatus: 'finish_look_photo',
    created: now - 70 * DAY,
    reserved: dayAt(now, -60, 10),
    skuIds: [300101],
    people: 3,
    discount: 50,
    photos: ['peach/wan+ying+xiaotang', 'sunny/xiaotang+ying'],
  },
  {
    userId: 1,
    storeId: 101,
    label: 'closed_by_refund',
    status: 'closed_by_refund',
    created: now - 100 * DAY,
    reserved: dayAt(now, -90, 16),
    skuIds: [100501],
  },
  {
    userId: 1,
    storeId: 101,
    label: 'finished, not rated',
    status: 'finished',
    pendingStatus: 'finish_look_photo',
    created: now - 220 * DAY,
    reserved: dayAt(now, -214, 14),
    skuIds: [100102],
    photos: ['red/xiaotang', 'blue/xiaotang'],
  },
]

/** Orders behind the posts of other customers. */
function ordersOfOthers(now: number) {
  const finished = (
    userId: number,
    daysAgo: number,
    storeId: number,
    skuId: number,
    photos: Setting[],
  ): Draft => ({
    userId,
    storeId,
    status: 'finished',
    pendingStatus: 'finish_look_photo',
    created: now - (daysAgo + 8) * DAY,
    reserved: dayAt(now, -daysAgo, 13),
    skuIds: [skuId],
    people: photos[0].split('+').length,
    photos,
  })
  return [
    finished(3, 12, 103, 100401, ['cool/hua', 'film/hua']),
    finished(4, 15, 110, 100601, ['film/fei+hua', 'peach/fei+hua']),
    finished(5, 19, 107, 300201, ['sunny/yi+cheng+hao']),
    finished(6, 24, 109, 500101, ['blush/wan+hao', 'lilac/wan']),
    finished(7, 28, 108, 400101, ['sunny/dan', 'blush/dan']),
    finished(8, 33, 106, 200201, ['film/wenyu', 'taupe/wenyu']),
    finished(3, 50, 101, 100103, ['blue/hua', 'cool/hua']),
    finished(6, 54, 101, 100301, ['red/wan+hao']),
    finished(7, 57, 108, 400401, ['blue/dan']),
    finished(5, 61, 108, 400301, ['sunny/ying+le', 'blush/ying+le']),
    finished(4, 64, 110, 100501, ['cool/fei+qing']),
    finished(8, 70, 107, 300302, ['taupe/wenyu+jiaming']),
    finished(3, 75, 109, 500301, ['lilac/hua', 'lilac/hua+qian']),
  ]
}

/** One order for each outcome of changing a time, and for each way to view photos. */
function appointmentsOfXiaoman(now: number): Draft[] {
  const paid = (daysAgo: number, reserved: number, more: Partial<Draft>): Draft => ({
    userId: 1,
    storeId: 104,
    status: 'wait_shooting',
    created: now - daysAgo * DAY,
    reserved,
    skuIds: [100402],
    ...more,
  })
  const shot = (label: string, daysAgo: number, viewing: Omit<Viewing, 'noticeTime'>) =>
    paid(daysAgo + 10, dayAt(now, -daysAgo - 2, 14), {
      label,
      status: 'working',
      pendingStatus: 'wait_looking',
      photos: ['cool/xiaotang', 'film/xiaotang', 'taupe/xiaotang'],
      viewing: { noticeTime: timeText(now - daysAgo * DAY), ...viewing },
    })
  const bookedIn = (days: number) => ({ booked: { storeId: 104, time: timeText(dayAt(now, days, 15)) } })

  return [
    paid(13, beijingMoment(`${nextWeekday(2, 3, now)} 14:00`), {
      label: 'workday price',
      hasWorkdayPrice: true,
      discount: 30,
    }),
    paid(14, dayAt(now, 4, 10), { label: 'keeps its store', keepsStore: true }),
    shot('can view online', 5, { isOnline: true }),
    shot('big order', 6, { isBig: true }),
    shot('viewing booked', 7, bookedIn(3)),
    shot('viewing missed', 8, bookedIn(-1)),
    shot('too late to view', 38, {}),
  ]
}
