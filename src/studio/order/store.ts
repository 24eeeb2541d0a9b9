import { defineStore } from 'pinia'
import { ignoreApiError } from '@/core/apiError'
import { untilKnown } from '@/core/untilKnown'
import { useCity } from '../city/store'
import { useCoupons } from '../coupon/store'
import { getGuessAskApi, type GuessedQuestion } from '../faq/api'
import { exchangeArtPrize, exchangeBirthPrize } from '../member/api'
import {
  createRefundApi,
  getBirthGiftApi,
  getOrderDetailApi,
  getOrderListApi,
  getRefundReasonApi,
  getRetailOrderCodeApi,
  modifyShootReserveApi,
  type OrderListQuery,
} from './api'
import { queryLookPhotoAppointment, setLookPhotoAppointment, type ViewingChoice } from './lookPhotoApi'
import { prizeToTake, type RetailTakeInfo, retailToTake } from './pickUp'
import { isRefunded, orderListToOrderMap, type Order, type OrderMap } from './records'
import type { RefundReason, RefundRequest } from './refundReasons'

/** Where checkout notes a creation until it knows what came of it. */
export const PENDING_ORDERS = 'pendingOrders'

export const useOrders = defineStore('order', {
  state: () => ({
    /** The list that the orders tab opens with, by its place in `TABS`. */
    currentTab: 0,
    /** The one copy of every order that has been loaded. */
    orderMap: {} as OrderMap,
    /** What waits at a store's counter. A gift that is only offered has no code yet. */
    retailTakeInfo: {} as Partial<RetailTakeInfo>,
    refundOption: [] as RefundReason[],
    /** The refund that waits for an account before it is filed. */
    refundChooseInfo: null as RefundRequest | null,
    /** The order whose refund was filed last. */
    filedRefund: '',
    /** What a workplace portrait can show, by kind. */
    workplaceConfigType: {} as Record<string, { charmName: string; images: string[] }[]>,
    askList: [] as GuessedQuestion[],
  }),
  userStorage: [PENDING_ORDERS],
  snapshot: { restore: ['orderMap'] },
  userFields: [
    'currentTab',
    'orderMap',
    'retailTakeInfo',
    'refundOption',
    'refundChooseInfo',
    'filedRefund',
    'workplaceConfigType',
    'askList',
  ],

  getters: {
    getOrderByOrderNum:
      ({ orderMap }) =>
      (orderNum: string): Order | null =>
        // a number out of an address may be any text, "constructor" too
        orderMap[orderNum]?.num ? orderMap[orderNum] : null,
  },

  actions: {
    async getOrderDetail(params: { orderNum: string }) {
      const order = await getOrderDetailApi(params)
      this.orderMap[order.num] = order
      return order
    },

    /** False when the order was not moved, and the customer has been told why. */
    async modifyShootReservation(change: Parameters<typeof modifyShootReserveApi>[0]) {
      const { orderNo: orderNum, storeId, reserveTime } = change
      const hasArrived = async () => {
        const order = await this.getOrderDetail({ orderNum })
        const minute = reserveTime.slice(0, 'YYYY-MM-DD HH:mm'.length)
        return order.storeId === storeId && order.reserveTime.startsWith(minute)
      }
      const move = () => modifyShootReserveApi(change).then(Boolean)
      try {
        return (await untilKnown(move, hasArrived)) ?? true
      } catch (failure) {
        ignoreApiError(failure)
        return false
      }
    },

    async getLookPhotoOrderInfo(orderNum: string) {
      const viewing = await queryLookPhotoAppointment({ orderNum })
      const order = this.getOrderByOrderNum(orderNum)
      if (order) order.lookPhotoAppointment = viewing
      return viewing
    },

    async reserveLookPhotoTime(choice: ViewingChoice) {
      const appointmentInfo = await setLookPhotoAppointment(choice)
      const viewing = this.getOrderByOrderNum(choice.orderNum)?.lookPhotoAppointment
      if (viewing) Object.assign(viewing, { appointmentInfo, isOverNum: false })
    },

    async getOrderListByTab(query: Pick<OrderListQuery, 'status' | 'page' | 'pageSize' | 'module'>) {
      const page = await getOrderListApi({ ...query, cityId: useCity().currentCityInfo()?.code })
      Object.assign(this.orderMap, orderListToOrderMap(page.list))
      return page
    },

    async getRetailTakeCode({ orderNum, retailOrderNo }: { orderNum: string; retailOrderNo: string }) {
      const { code, expireTime = '' } = await getRetailOrderCodeApi(retailOrderNo)
      const order = this.orderMap[orderNum]
      const goods = order?.retailOrder.find(({ num }) => num === retailOrderNo)?.productInfo ?? []
      return (this.retailTakeInfo = {
        list: goods.map(line => retailToTake(line, order.host)),
        code,
        expireTime,
      })
    },
    /** Whether a birthday gift waits for the member. A failure rejects: it does not mean that there is none. */
    async checkBirthGift() {
      const gift = await getBirthGiftApi()
      if (gift) this.retailTakeInfo = { list: [gift] }
      return !!gift
    },
    /** Exchanges the gift for a pick-up code: true when that worked. */
    async convertBirthGift(orderId: number) {
      const prize = await exchangeBirthPrize(orderId).catch(ignoreApiError)
      if (!prize) return false
      this.retailTakeInfo = prizeToTake(prize)
      return true
    },
    /** The yearly gift of a member; claimed again, it has the same code. */
    async claimMemberGift() {
      this.retailTakeInfo = prizeToTake(await exchangeArtPrize())
    },

    async getRefundOption(orderNum: string) {
      return (this.refundOption = await getRefundReasonApi(orderNum))
    },
    /** True when the refund was taken; its coupon is then back in the wallet. */
    async newRefund(request: RefundRequest) {
      const { orderNum } = request
      const hasArrived = async () => isRefunded(await this.getOrderDetail({ orderNum }))
      if ((await untilKnown(() => createRefundApi(request), hasArrived)) === false) return false
      this.filedRefund = orderNum
      const order = this.orderMap[orderNum]
      if (order) this.orderMap[orderNum] = { ...order, allowRefund: 0, allowRefundMoney: 0 }
      this.getOrderDetail({ orderNum }).catch(ignoreApiError)
      useCoupons().getAllCoupon().catch(ignoreApiError)
      return true
    },

    async getAskQuestionList() {
      return (this.askList = (await getGuessAskApi()) ?? [])
    },
  },
})
