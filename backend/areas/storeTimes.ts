import { omit, sortBy, sumBy } from 'es-toolkit'
import { metresBetween, parsePlace } from '../../src/core/distance'
import type { DayStoreReply, ReserveDay, WorkdayPriceReply } from '../../src/studio/reservation/days'
import type { ReserveProduct } from '../../src/studio/reservation/records'
import type { DayReply, DayStateReply, StoreSlotsReply } from '../../src/studio/reservation/slots'
import type { Chain } from '../data'
import { activityTimes } from '../data/bookingActivities'
import { skuBy } from '../data/priceNumbers'
import { canShoot, daysOf, freeTimes, isClosed, isRestDay, type Store, timesOf } from '../data/schedule'
import type { Call, Replies } from '../reply'
import { storeBy } from './city'
import { orderOf } from './ownOrders'
import { pageOf } from './page'
import { toDayReply, toDayState, toStoreSlots } from './slotReplies'
import { hasBeenAt, isInScope, matchesFilters, TIME_SCOPES } from './storeFilters'

const TIMES = 'POST /appointment_platform/order/reservation'

/** Free times and the stores that have them. */
export const storeTimes: Replies = {
  [`${TIMES}/multi_state`]: (call): ReserveDay[] => {
    const stores = storesFor(call)
    const freeAt = freeTimesFor(call)
    return daysOf(call.data).map(date => {
      const day = { date, isWeekDay: isRestDay(date) }
      if (stores.some(store => freeAt(store, date).length)) return day
      const stateValue = stores.every(store => isClosed(store, date)) ? '未开放' : '已约满'
      return { ...day, state: 'unavailable', stateValue }
    })
  },

  [`${TIMES}/multi_list_one_day`]: (call): DayStoreReply[] => {
    const { chain, data } = call
    const freeAt = freeTimesFor(call)
    const stores = storesFor(call)
      .map(store => ({
        store,
        free: freeAt(store, data.date),
        shootsAll: shotAt(chain, store, data.productGroup).length === data.productGroup.length,
      }))
      .filter(offer => matchesFilters(call, offer))
      .map(({ store, free }) => toDayStore(call, store, data.date, free))
    const order = (store: DayStoreReply) =>
      data.appointmentLabel === 'distance'
        ? store.storeDistance
        : Number(!store.multiReservationTimes?.length)
    return pageOf(sortBy(stores, [order]), data).data
  },

  [`${TIMES}/multi_list_one_store`]: (call): DayStoreReply => {
    const store = storeBy(call.chain, call.data.storeId)
    const [date] = daysOf(call.data)
    // the times are only in the parts of the day
    return omit(toDayStore(call, store, date, freeTimesFor(call)(store, date)), ['multiReservationTimes'])
  },

  [`${TIMES}/list`]: (call): DayReply[] => {
    const store = storeBy(call.chain, call.data.storeId)
    const freeAt = freeTimesFor(call)
    return daysOf(call.data).map(date =>
      toDayReply(store, date, timesOf(store), freeAt(store, date), activityTimes(store.storeId, date)),
    )
  },

  [`${TIMES}/appointment_state`]: (call): DayStateReply[] => {
    const store = storeBy(call.chain, call.data.storeId)
    const freeAt = freeTimesFor(call)
    return daysOf(call.data).map(date => toDayState(store, date, freeAt(store, date)))
  },

  [`${TIMES}/multi_list_by_page`]: (call): { isLastPage: boolean; data: StoreSlotsReply[] } => {
    const { chain, data } = call
    const freeAt = freeTimesFor(call)
    const stores = chain.stores
      .filter(
        ({ storeId, storeName }) =>
          data.storeIds.includes(storeId) && storeName.includes(data.storeName ?? ''),
      )
      .map(store => ({
        ...toStoreSlots(store, data, date => freeAt(store, date)),
        isActivityStore: activityTimes(store.storeId, data.dateStart).length > 0,
      }))
    return { data: pageOf(stores, data).data, isLastPage: data.page * data.pageSize >= stores.length }
  },

  'POST /bsc-guide/reservation/skuPriceList': ({ chain, data }): WorkdayPriceReply[] => {
    const price = sumBy(data.productGroups as ReserveProduct[], ({ productId, priceFrom, num }) => {
      const rows = (priceFrom && skuBy(chain.products, productId)?.prices) || []
      const priceOn = (days: string) => rows.find(({ from }) => from === days)?.price
      const [usual = 0, workday = usual] = [priceOn('area'), priceOn('workday')]
      return (usual - workday) * num
    })
    return price ? [{ useScene: 'workday', discountDetails: [{ from: 'workday', price }] }] : []
  },
}

type Wanted = Pick<ReserveProduct, 'productId' | 'subPackageId' | 'isEntity'>

/** The products that a store can shoot. A package counts only as a whole. */
export function shotAt<Item extends Wanted>(chain: Chain, store: Store, products: Item[]) {
  const can = ({ isEntity, productId }: Wanted) => isEntity || canShoot(chain, store, productId)
  return products.filter(
    product =>
      can(product) &&
      (!product.subPackageId ||
        products.every(other => other.subPackageId !== product.subPackageId || can(other))),
  )
}

const movedOrder = (call: Call) => (call.data.orderNo || call.data.orderNum ? orderOf(call) : undefined)

function freeTimesFor(call: Call) {
  const moved = movedOrder(call)
  return (store: Store, date: string) => freeTimes(call.chain, store, date, moved)
}

/**
 * The requested stores that can shoot at least one of the products, or all products of an existing order.
 */
function storesFor(call: Call) {
  const { chain, data } = call
  const products: Wanted[] = data.productGroup
  const moved = movedOrder(call)
  return chain.stores.filter(store => {
    if (data.storeIds?.length) return data.storeIds.includes(store.storeId)
    if (store.storeCityId !== Number(data.cityId)) return false
    if (data.storeType && store.storeType !== data.storeType) return false
    const shot = shotAt(chain, store, products)
    if (moved)
      return shot.length === products.length && (!moved.keepsStore || store.storeId === moved.storeId)
    return shot.length === products.length || shot.some(({ isEntity }) => !isEntity)
  })
}

function toDayStore(call: Call, store: Store, date: string, free: string[]): DayStoreReply {
  const { storeId, storeName, storeType, storeCityId, priceAreaId, storeAddress, storePhone, storeLocation } =
    store
  const here = parsePlace(call.data.location)
  const toSlots = (times: string[]) => times.map(time => ({ time }))
  const isStoreClose = isClosed(store, date)
  const noMore = isStoreClose ? '当日暂未开放预约' : '当日已约满，换一天看看吧'
  return {
    storeId,
    storeName,
    storeType,
    storeCityId,
    priceAreaId,
    storeAddress,
    storePhone,
    storeLocation,
    isStoreClose,
    storeDistance: here ? Math.round(metresBetween(here, parsePlace(storeLocation)!) / 100) / 10 : 0,
    storeTags: [
      ...(hasBeenAt(call, store) ? ['常去门店'] : []),
      ...(storeId % 3 === 2 ? ['可停车'] : []),
      ...(store.startBusiness! > '2020' ? ['新店'] : []),
    ],
    productGroup: shotAt(call.chain, store, call.data.productGroup as Wanted[]).map(
      ({ productId, subPackageId = 0 }) => ({ productId, subPackageId }),
    ),
    occupyTips: free.length ? '其他时间已约满' : noMore,
    multiReservationTimes: toSlots(free),
    multiReservationTimeScopes: Object.entries(TIME_SCOPES).map(([timeScope, timeScopeValue]) => ({
      timeScope,
      timeScopeValue,
      multiReservationTimes: toSlots(free.filter(time => isInScope(time, timeScope))),
      occupyTips: '这个时段已约满',
    })),
  }
}
