import { differenceBy } from 'es-toolkit'
import { defineStore } from 'pinia'
import { ignoreApiError } from '@/core/apiError'
import { loadAnew } from '@/core/loadAnew'
import { toast } from '@/core/notices'
import { withoutSeconds } from '@/core/time'
import { forgetInterrupted } from '@/core/turns'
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
import { withBooking } from './lookPhoto'
import { queryLookPhotoAppointment, setLookPhotoAppointment, type ViewingChoice } from './lookPhotoApi'
import { prizeToTake, type RetailTakeInfo, toTake } from './pickUp'
import { isRefunded, type Order, type OrderMap } from './records'
import type { RefundReason, RefundRequest } from './refundReasons'

/** Storage keys of checkout: an unfinished creation, and the orders that the customer knows. */
export const PENDING_ORDERS = 'lastCheckout'
export const KNOWN_ORDERS = 'knownOrders'

export const REFUND_NOT_FILED = '退款申请没有提交成功，请重新申请'
const TIME_NOT_SAVED = '刚才选择的时间没有保存成功'

/** Numbers the requests for orders. */
let lastRequest = 0
/** The request that each order comes from. */
const sources = new Map<string, number>()

/** Whether the customer has moved, cancelled or refunded the order, or booked another viewing. */
function isChanged(before: Order | undefined, after: Order) {
  const choicesIn = ({ state, storeId, reserveTime, lookPhotoAppointment: viewing }: Order) =>
    [state, storeId, reserveTime, viewing.appointmentInfo?.startTime].join()
  return !!before && choicesIn(before) !== choicesIn(after)
}

export const useOrders = defineStore('order', {
  state: () => ({
    /** The selected list of the orders tab, as an index of `TABS`. */
    currentTab: 0,
    /** All loaded orders. Pages read them from here, so that a change shows everywhere. */
    orderMap: {} as OrderMap,
    /** Goods to collect. The code is missing until a gift is claimed. */
    retailTakeInfo: {} as Partial<RetailTakeInfo>,
    refundOption: [] as RefundReason[],
    /** A refund that still needs an account. */
    refundChooseInfo: null as RefundRequest | null,
    /** The refunds of this visit, by order number: 'filing' until the answer, and 'sent' if that was empty. */
    refunds: {} as Record<string, 'filing' | 'sent' | 'filed' | undefined>,
    /** Styles of professional portraits, by kind. */
    workplaceConfigType: {} as Record<string, { charmName: string; images: string[] }[]>,
    askList: [] as GuessedQuestion[],
  }),
  userStorage: [PENDING_ORDERS, KNOWN_ORDERS],
  snapshot: { restore: ['orderMap'] },
  userFields: [
    'currentTab',
    'orderMap',
    'retailTakeInfo',
    'refundOption',
    'refundChooseInfo',
    'refunds',
    'workplaceConfigType',
    'askList',
  ],

  getters: {
    getOrderByOrderNum:
      ({ orderMap }) =>
      (orderNum: string): Order | null =>
        // `orderNum` may come from an address and be any text, such as "constructor"
        orderMap[orderNum]?.num ? orderMap[orderNum] : null,
  },

  actions: {
    /** Keeps what is newer than the order that is shown: a late reply must not undo a change. */
    update(orders: Order[], request = ++lastRequest) {
      for (const order of orders) {
        if (request < (sources.get(order.num) ?? 0)) continue
        sources.set(order.num, request)
        // a change from before a restart was made, so the next one need not wait for it
        if (isChanged(this.orderMap[order.num], order)) forgetInterrupted(`order-${order.num}`)
        this.orderMap[order.num] = order
      }
    },

    async getOrderDetail(params: { orderNum: string }) {
      const request = ++lastRequest
      const order = this.withButtons(await getOrderDetailApi(params))
      this.update([order], request)
      return order
    },

    /** Only a list brings all marketing buttons, so an order that comes alone keeps those of the last list. */
    withButtons(order: Order): Order {
      const known = this.orderMap[order.num]?.activityList ?? []
      const added = differenceBy(order.activityList, known, ({ activityName }) => activityName)
      return { ...order, activityList: [...known, ...added] }
    },

    /** False when the time was not changed. The customer has seen the reason. */
    async modifyShootReservation(change: Parameters<typeof modifyShootReserveApi>[0]) {
      const { orderNo: orderNum, storeId, reserveTime } = change
      const hasArrived = async () => {
        const order = await this.getOrderDetail({ orderNum })
        const minute = withoutSeconds(reserveTime)
        return order.storeId === storeId && order.reserveTime.startsWith(minute)
      }
      const move = () => modifyShootReserveApi(change).then(Boolean)
      try {
        const isSaved = (await untilKnown(`order-${orderNum}`, move, hasArrived, TIME_NOT_SAVED)) ?? true
        if (!isSaved) toast(TIME_NOT_SAVED)
        return isSaved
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
      const { orderNum, storeId, appointmentTime } = choice
      const hasArrived = async () => {
        const { appointmentInfo: booked } = await this.getLookPhotoOrderInfo(orderNum)
        return booked?.storeId === storeId && appointmentTime.startsWith(booked.startTime)
      }
      const appointmentInfo = await untilKnown(
        `order-${orderNum}`,
        () => setLookPhotoAppointment(choice),
        hasArrived,
        TIME_NOT_SAVED,
      )
      const order = this.getOrderByOrderNum(orderNum)
      if (order && appointmentInfo)
        this.update([
          { ...order, lookPhotoAppointment: withBooking(order.lookPhotoAppointment, appointmentInfo) },
        ])
    },

    async getOrderListByTab(query: Pick<OrderListQuery, 'status' | 'page' | 'pageSize' | 'module'>) {
      const request = ++lastRequest
      const page = await getOrderListApi({ ...query, cityId: useCity().currentCityInfo()?.code })
      this.update(page.list, request)
      return page
    },

    async getRetailTakeCode({ orderNum, retailOrderNo }: { orderNum: string; retailOrderNo: string }) {
      const { code, expireTime = '' } = await getRetailOrderCodeApi(retailOrderNo)
      const order = this.orderMap[orderNum]
      const goods = order?.retailOrder.find(({ num }) => num === retailOrderNo)?.productInfo ?? []
      return (this.retailTakeInfo = {
        list: goods.map(line => toTake(line, order.host)),
        code,
        expireTime,
      })
    },
    /** Whether the member has a birthday gift. Rejects when the call fails. */
    async checkBirthGift() {
      const gift = await getBirthGiftApi()
      if (gift) this.retailTakeInfo = { list: [gift] }
      return !!gift
    },
    /** Exchanges the gift for a code. True on success. */
    async convertBirthGift(orderId: number) {
      const prize = await exchangeBirthPrize(orderId).catch(ignoreApiError)
      if (!prize) return false
      this.retailTakeInfo = prizeToTake(prize)
      return true
    },
    /** The member's yearly gift. Claiming it again returns the same code. */
    async claimMemberGift() {
      this.retailTakeInfo = prizeToTake(await exchangeArtPrize())
    },

    async getRefundOption(orderNum: string) {
      return (this.refundOption = await getRefundReasonApi(orderNum))
    },
    /**
     * True when the refund was accepted. Reloads the coupons, since the order's coupon is returned.
     * `onNoAnswer` runs when the connection broke before the answer.
     */
    async newRefund(request: RefundRequest, onNoAnswer?: () => void) {
      const { orderNum } = request
      const hasArrived = async () => {
        onNoAnswer?.()
        return isRefunded(await this.getOrderDetail({ orderNum }))
      }
      const file = () => createRefundApi(request)
      this.refunds[orderNum] = 'filing'
      try {
        const isFiled = (await untilKnown(`order-${orderNum}`, file, hasArrived, REFUND_NOT_FILED)) ?? true
        this.refunds[orderNum] = isFiled ? 'filed' : 'sent'
        if (!isFiled) return false
      } catch (failure) {
        this.refunds[orderNum] = undefined
        throw failure
      }
      const order = this.orderMap[orderNum]
      if (order) this.update([{ ...order, allowRefund: 0, allowRefundMoney: 0 }])
      void loadAnew(() => this.getOrderDetail({ orderNum }))
      void loadAnew(useCoupons().getAllCoupon)
      return true
    },

    async getAskQuestionList() {
      return (this.askList = (await getGuessAskApi()) ?? [])
    },
  },
})
