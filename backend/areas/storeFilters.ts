import { uniq } from 'es-toolkit'
import type { LabelsReply, OptionsReply } from '../../src/studio/reservation/filters'
import { activityTimes } from '../data/bookingActivities'
import type { Store } from '../data/schedule'
import { type Call, customerIfLoggedIn, type Replies } from '../reply'

const LABELS: Record<string, [name: string, type: 'single' | 'select']> = {
  allCityArea: ['全城', 'select'],
  timeScope: ['时段', 'select'],
  distance: ['离我最近', 'single'],
  historyOrder: ['拍过的店', 'single'],
  timeSlot: ['时间充足', 'single'],
  appointmentActivity: ['活动门店', 'single'],
  sameStore: ['一店拍完', 'single'],
}

export const TIME_SCOPES = { '10-12': '上午', '12-17': '下午', '17-21': '晚上' }

export function isInScope(time: string, scope: string) {
  const [from, to] = scope.split('-').map(Number)
  return from <= parseInt(time) && parseInt(time) < to
}

const districtOf = ({ storeAddress }: Store) => storeAddress.replace(/(?<=区).*/, '')

export const storeFilters: Replies = {
  'POST /bsc-support/user/getUserLabels': (): LabelsReply => ({
    reservation: Object.fromEntries(
      Object.entries(LABELS).map(([label, [labelName, type]]) => [label, { label, labelName, type }]),
    ),
  }),

  'POST /bsc-support/user/getUserLabelAttributes': ({ chain, data }): OptionsReply => {
    const districts = uniq(
      chain.stores.filter(store => store.storeCityId === Number(data.cityId)).map(districtOf),
    )
    const options: Record<string, string[][]> = {
      allCityArea: [['0', '全城'], ...districts.map(name => [name, name])],
      timeScope: [
        ['0-24', '全天'],
        ...Object.entries(TIME_SCOPES).map(([scope, name]) => [scope, `${name} ${scope}点`]),
      ],
    }
    const toOptions = (label: string) =>
      Object.fromEntries(
        (options[label] ?? []).map(([labelAttribute, labelAttributeName], index) => [
          index,
          { labelAttribute, labelAttributeName },
        ]),
      )
    return Object.fromEntries(data.labels.map((label: string) => [label, toOptions(label)]))
  },
}

export const hasBeenAt = (call: Call, { storeId }: Store) =>
  call.chain.orders.some(
    order =>
      order.storeId === storeId && order.userId === customerIfLoggedIn(call)?.userId && order.photos.length,
  )

/** A store on the day of the list. */
export interface Offer {
  store: Store
  free: string[]
  shootsAll: boolean
}

/** Whether a store matches the search and the filters. "distance" only sorts, so it always matches. */
export function matchesFilters(call: Call, { store, free, shootsAll }: Offer) {
  const { searchKey, cityArea, timeScope, appointmentLabel, date } = call.data
  const labels: Record<string, boolean> = {
    historyOrder: hasBeenAt(call, store),
    timeSlot: free.length >= 16,
    appointmentActivity: activityTimes(store.storeId, date).length > 0,
    sameStore: shootsAll,
  }
  return (
    store.storeName.includes(searchKey ?? '') &&
    (!cityArea || cityArea === '0' || cityArea === districtOf(store)) &&
    (!timeScope || timeScope === '0-24' || free.some(time => isInScope(time, timeScope))) &&
    (labels[appointmentLabel] ?? true)
  )
}
