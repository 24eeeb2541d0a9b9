import type { Order } from '../data/orders'
import { fullDay, holiday } from '../data/schedule'
import { STAFF_LINK_TOKEN } from '../data/staffRules'
import type { Tour } from './sections'

const linkForXiaoman = (address: string) =>
  `/#${address}${address.includes('?') ? '&' : '?'}x_stream_id=${STAFF_LINK_TOKEN}`

function describeViewing({ viewing, pendingStatus }: Order) {
  if (pendingStatus === 'finish_look_photo') return 'done'
  if (viewing?.booked) return `booked for ${viewing.booked.time}`
  return viewing?.isBig
    ? 'a big order'
    : viewing?.isOnline
      ? 'also online'
      : `ready since ${viewing?.noticeTime}`
}

export const bookingTour: Tour = {
  title: 'Booking (the links log 林小满 in)',
  rows: chain => {
    const orders = chain.orders.filter(({ userId }) => userId === 1)
    const done = orders.find(({ pendingStatus }) => pendingStatus === 'finish_look_photo')
    return [
      { what: "An employee's link", value: 'workdays only', link: linkForXiaoman('/reservation?ruleId=1') },
      {
        what: "An employee's link",
        value: 'a hidden product',
        link: linkForXiaoman('/reservation?ruleId=2'),
      },
      ...orders
        .filter(({ status }) => status === 'wait_shooting')
        .map(({ orderNo, reserveTime, hasWorkdayPrice, keepsStore }) => ({
          what: 'A change of time',
          value: hasWorkdayPrice ? 'has a workday price' : keepsStore ? 'keeps its store' : reserveTime,
          link: linkForXiaoman(`/reserveTime?orderNo=${orderNo}&isModify=true`),
        })),
      ...orders
        .filter(order => order === done || (order.viewing && order.pendingStatus === 'wait_looking'))
        .map(order => ({
          what: 'A viewing',
          value: describeViewing(order),
          link: linkForXiaoman(`/lookPhoto/appointment/${order.orderNo}`),
        })),
      { what: 'A holiday', value: holiday() },
      { what: 'Full everywhere', value: fullDay() },
      {
        what: 'Stores with something special',
        value: '城西店 has no 情侣日常, 下沙店 rests on Mondays, 良渚店 opens in ten days',
      },
    ]
  },
}
