import { compact, keyBy, last, partition, uniqBy } from 'es-toolkit'
import { defineStore } from 'pinia'
import { useCity } from '../city/store'
import type { DiscountRule } from '../discount/records'
import { handleNodeMapOneNode, type Product } from '../olderCatalogue'
import {
  type AdjustPayload,
  type AdjustRow,
  getAdjustPriceNo,
  type PriceAdjustMap,
} from '../price/adjustments'
import type { NodeMap } from '../price/records'
import { sortStoreByDistance, type Store } from '../store/records'
import { orderToReserveOrder, type OrderToReserve, type StaffBooking, staffReserveOrder } from './bookings'
import type { BookedPackage, CustomPlanItem, ReservePlanItem } from './plans'
import type { CandidateStore, ReserveOrder, ReserveProduct } from './records'
import { newShooter } from './shooter'

/** The purpose of the current booking. */
interface ReserveMode {
  purpose: 'shoot' | 'lookPhoto'
  /** Changes an existing order. */
  modify: boolean
  from: 'product' | 'cart' | 'staff'
}

const newBooking = () => ({
  mode: { purpose: 'shoot', modify: false, from: 'product' } as ReserveMode,
  /** The bookings in progress. The last one is being edited. */
  reserveOrderList: [] as ReserveOrder[],
  /** Proposals to spread products over several stores, best first. */
  multiReservePlanList: [] as ReservePlanItem[][],
  customReservePlan: null as CustomPlanItem[] | null,
  /** The form of checkout, and how to pay there. Both stay while the customer chooses another time. */
  shooter: newShooter(),
  payment: { wantsGiftCard: true, method: undefined as 'wx' | 'alipay' | undefined },

  /** The day selected on a store's page, for the list of stores below it. */
  storeView: null as { dateStart: string; date: string; booked: boolean } | null,

  // for the price calculation
  reserveNodeMap: {} as NodeMap,
  priceAdjustMap: {} as PriceAdjustMap,
  reserveRetailSkuMap: {} as NodeMap,
  reservePackageRules: [] as BookedPackage[],
  discountRules: [] as DiscountRule[],
  /** The store of `discountRules`. Undefined for the city's rules. */
  discountStoreId: undefined as number | string | undefined,
})

type Booking = ReturnType<typeof newBooking>

export const useReservation = defineStore('reservation', {
  state: newBooking,
  userFields: ['reserveOrderList', 'multiReservePlanList', 'customReservePlan', 'shooter', 'payment'],

  getters: {
    /** The booking that is being edited. */
    getReservingReservation: state => last(state.reserveOrderList),
    /** Bookings by employees have a fixed price. */
    canUseCoupon: state => state.mode.from !== 'staff',
  },

  actions: {
    /** Starts a new booking and discards the previous one. */
    begin({ mode, ...booking }: Partial<Omit<Booking, 'mode'>> & { mode?: Partial<ReserveMode> }) {
      const fresh = newBooking()
      this.$patch(state => Object.assign(state, fresh, booking, { mode: { ...fresh.mode, ...mode } }))
    },

    /** Starts to change the time of an order, or to book its viewing. */
    setOrderDataToReserveOrder(
      order: OrderToReserve,
      mode: Partial<Pick<ReserveMode, 'purpose' | 'modify'>>,
    ) {
      this.begin({ mode, reserveOrderList: [orderToReserveOrder(order)] })
    },

    setCrmReserveDataToReserveOrder(
      booking: StaffBooking,
      category: Product | undefined,
      cityStores: Store[],
    ) {
      const { nodeMap, productMap } = handleNodeMapOneNode(category)
      const [lng, lat] = useCity().location.split(',')
      const order = staffReserveOrder(booking, productMap, sortStoreByDistance(lat, lng, cityStores))
      this.begin({
        mode: { from: 'staff' },
        // empty if the product is no longer sold
        reserveOrderList: order.products.length ? [order] : [],
        reserveNodeMap: nodeMap,
        discountRules: compact([booking.discountRuleDetail]),
      })
    },

    /** Saves store and time of a booking, or that the customer skips it. */
    setReserveInfo(
      id: string,
      chosen: {
        storeId?: number
        time?: string
        isSelected?: boolean
        /** For a store that was not in the booking's list. */
        store?: CandidateStore
        activityId?: number
        products?: ReserveProduct[]
        nodes?: NodeMap
      },
    ) {
      const booking = this.reserveOrderList.find(entry => entry.id === id)
      if (!booking) return
      const { storeId, time, isSelected = false, store, activityId, products, nodes } = chosen
      if (storeId) booking.storeId = storeId
      if (time) booking.reserveTime = time
      if (store) booking.storeList = uniqBy([...booking.storeList, store], entry => entry.storeId)
      if (products) booking.products = products
      if (nodes) booking.nodes = nodes
      booking.isSelected = isSelected
      booking.activityInfo = activityId ? { activityId, activityType: 'appointment' } : undefined
    },

    /** After a refused order: requires a new choice of time, unless the customer has changed it since. */
    reopen(refused: Pick<ReserveOrder, 'id' | 'storeId' | 'reserveTime'>[]) {
      for (const { id, storeId, reserveTime } of refused) {
        const booking = this.reserveOrderList.find(entry => entry.id === id)
        if (booking?.storeId === storeId && booking?.reserveTime === reserveTime) booking.isSelected = false
      }
    },

    /** Makes a booking without a time the current one. False when all have a time. */
    takeNextOpen() {
      const [open, fixed] = partition(this.reserveOrderList, ({ isSelected }) => !isSelected)
      this.reserveOrderList = [...fixed, ...open]
      return open.length > 0
    },

    /** Changes the city, which resets the store. */
    setReserveCity(cityId: string) {
      for (const booking of this.reserveOrderList) Object.assign(booking, { cityId, storeId: undefined })
    },

    /** Returns the products with the chosen day's price numbers, and the nodes with its prices. */
    handleAdjustPrice(rows: AdjustRow[], products: ReserveProduct[], isWorkday: boolean) {
      const { priceAdjustMap } = this
      const rowBySku = keyBy(rows, ({ skuId }) => skuId)
      let nodes = this.reserveNodeMap
      const numberOf = (
        payload: Partial<AdjustPayload> = {},
        part: { isForPhotos?: boolean; serviceOf?: number } = {},
      ) => {
        const picked = getAdjustPriceNo({ payload, isWorkday, nodes, priceAdjustMap, ...part })
        nodes = picked.nodes
        return picked.priceNo
      }
      const adjusted = products.map((product): ReserveProduct => {
        const row = rowBySku[product.productId || product.subPackageId!]
        return {
          ...product,
          skuAdjustPriceNo: numberOf(row?.skuPricePayload),
          skuJxjyAdjustPriceNo: numberOf(row?.jxjyPricePayload, { isForPhotos: true }),
          services: product.services.map(service => ({
            ...service,
            skuAdjustPriceNo: numberOf(
              row?.servicePricePayloadList?.find(({ id }) => id === service.serviceId),
              { serviceOf: product.productId },
            ),
          })),
        }
      })
      return { products: adjusted, nodes }
    },
  },
})
