import { PRICE_CHANGES_WITH_STORE, PRICE_CHANGES_WITH_TIME } from '../../src/core/failureCodes'
import type { LookPhotoDetailReply, LookPhotoReply } from '../../src/studio/order/lookPhoto'
import type { DayReply, DayStateReply, StoreSlotsReply } from '../../src/studio/reservation/slots'
import type { Chain } from '../data'
import { MOST_MOVES, toViewingDetail, toViewingReply } from '../data/appointments'
import type { Order } from '../data/orders'
import { isShootNear } from '../data/refunds'
import * as schedule from '../data/schedule'
import { type Call, Refusal, type Replies } from '../reply'
import { storeBy } from './city'
import { orderOf } from './ownOrders'
import { toDayReply, toDayState, toStoreSlots } from './slotReplies'

const ORDER = 'POST /appointment_platform/order/order'
const VIEWING = '/appointment_platform/appointment/appointment_look_photo'

/** Changes of a booked shoot, and the viewing of its photos. */
export const appointments: Replies = {
  [`${ORDER}/check_change_appointment`]: call => {
    checkMove(call)
    return true
  },

  [`${ORDER}/change_appointment`]: call => {
    const { order, move } = checkMove(call)
    if (move) Object.assign(order, move, { movedLate: order.movedLate || isShootNear(order) })
    return true
  },

  [`GET ${VIEWING}/appointment_look_photo_data`]: (call): LookPhotoReply | undefined =>
    toViewingReply(call.chain, orderOf(call)),

  [`POST ${VIEWING}/appointment_look_photo_time`]: (call): LookPhotoDetailReply => {
    const { chain, data } = call
    const order = orderOf(call)
    if (!order.viewing || order.pendingStatus !== 'wait_looking')
      throw new Refusal('这个订单现在不能预约看片')
    const store = storeBy(chain, data.storeId)
    const [date, time] = schedule.dayAndTime(data.appointmentTime)
    if (!freeViewings(chain, store, date, order).includes(time)) throw schedule.slotTaken()
    order.viewing.booked = { storeId: store.storeId, time: `${date} ${time}:00` }
    return toViewingDetail(chain, order.viewing.booked)
  },

  [`POST ${VIEWING}/enable_appointment_time_list`]: (call): DayReply[] =>
    viewingDays(call).map(({ store, date, free }) => toDayReply(store, date, VIEWING_TIMES, free)),

  [`GET ${VIEWING}/appointment_state`]: (call): DayStateReply[] =>
    viewingDays(call).map(({ store, date, free }) => toDayState(store, date, free)),

  [`POST ${VIEWING}/allow_look_photo_store_list`]: (call): StoreSlotsReply[] => {
    const { chain, data } = call
    const order = orderOf(call)
    const line = storeBy(chain, order.storeId).storeType
    return chain.stores
      .filter(({ storeCityId, storeType }) => storeCityId === Number(data.cityId) && storeType === line)
      .map(store => toStoreSlots(store, data, date => freeViewings(chain, store, date, order)))
  },
}

/** The order after the change. Undefined when store and time stay the same. */
function checkMove(call: Call) {
  const { chain, data } = call
  const order = orderOf(call)
  if (order.status !== 'wait_shooting') throw new Refusal('这个订单不能改期')

  const store = storeBy(chain, data.storeId)
  const time = schedule.dayAndTime(data.reserveTime).join(' ')
  const isSameStore = store.storeId === order.storeId
  if (isSameStore && order.reserveTime.startsWith(time)) return { order }

  const { moves = 0 } = order
  if (moves >= MOST_MOVES) throw new Refusal('修改次数已达上限，请联系门店')
  if (!isSameStore && order.keepsStore) throw new Refusal('这个订单只能在本店拍摄')
  if (!order.lines.every(({ skuId }) => schedule.canShoot(chain, store, skuId)))
    throw new Refusal('该产品本店无法拍摄，请选择其他门店')
  if (order.hasWorkdayPrice && schedule.isRestDay(time))
    throw new Refusal('价格有变动', isSameStore ? PRICE_CHANGES_WITH_TIME : PRICE_CHANGES_WITH_STORE)
  schedule.requireFreeSlot(chain, store, time, order)

  const activityId = data.activityInfo?.activityId
  return { order, move: { storeId: store.storeId, reserveTime: `${time}:00`, moves: moves + 1, activityId } }
}

/** One customer an hour. */
const VIEWING_TIMES = ['11:00', '12:00', '13:00', '14:00', '15:00', '16:00', '17:00']

function freeViewings(chain: Chain, store: schedule.Store, date: string, own: Order) {
  if (schedule.isClosed(store, date)) return []
  const taken = chain.orders.flatMap(order => {
    const booked = order.viewing?.booked
    return order !== own && booked?.storeId === store.storeId ? booked.time : []
  })
  return VIEWING_TIMES.filter(
    time =>
      !schedule.isPast(date, time) &&
      !taken.includes(`${date} ${time}:00`) &&
      schedule.pseudoRandom(date, `viewing${store.storeId}${time}`) >= 20,
  )
}

function viewingDays(call: Call) {
  const order = orderOf(call)
  const store = storeBy(call.chain, call.data.storeId)
  return schedule
    .daysOf(call.data)
    .map(date => ({ store, date, free: freeViewings(call.chain, store, date, order) }))
}
