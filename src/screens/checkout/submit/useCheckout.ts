import { uniq } from 'es-toolkit'
import { computed, ref, watch } from 'vue'
import { sensors } from '@/core/analytics'
import { ignoreApiError, isRefusal, lacksLogin, Outdated } from '@/core/apiError'
import { ORDER_PLATFORM } from '@/core/host'
import { loadAnew } from '@/core/loadAnew'
import { monitor } from '@/core/monitor'
import { appRouter } from '@/core/navigation/appRouter'
import { text, useParams } from '@/core/navigation/params'
import { presence, unlessLeft } from '@/core/navigation/presence'
import { onPageShow } from '@/core/navigation/stack'
import { confirm, toast, toastThen, withLoading } from '@/core/notices'
import { settings } from '@/core/settings'
import { updateNow } from '@/core/time'
import { untilKnown } from '@/core/untilKnown'
import { useExclusive } from '@/core/useExclusive'
import { useLoad } from '@/core/useLoad'
import { useCity } from '@/studio/city/store'
import { useCoupons } from '@/studio/coupon/store'
import { useDiscountRules } from '@/studio/discount/store'
import { useLinkLogin } from '@/studio/login/useLinkLogin'
import { createOrderApi } from '@/studio/order/api'
import type { OrderCreation, PayOrder } from '@/studio/order/creation'
import { OrderSource } from '@/studio/order/vocabulary'
import { handOffPay, openPaid, settleZero, usePayReturn } from '@/studio/pay/handOff'
import { refreshPrices } from '@/studio/reservation/refreshPrices'
import { newShooter } from '@/studio/reservation/shooter'
import { useReservation } from '@/studio/reservation/store'
import { useUser } from '@/studio/user/store'
import { showPaidOrders } from '../showPaidOrders'
import { type Bill, hasPassed, loadBill, usePayChoice } from './bill'
import {
  type CreatedOrders,
  findCreated,
  findLastCreated,
  pendingOrders,
  removeFromCart,
  toPending,
} from './pendingOrders'
import { type PricedBooking, savingOf, wastedCoupon } from './pricing'
import { missingOf, toShooterInfo } from './shooter'
import { openOrders, tellOfLast } from './tellOfLast'
import { trackDetails, trackSubmit } from './tracking'

const WASTE_WARNING =
  '您所选购的产品总金额小于立减券抵扣金额，继续支付将无法退还差价，建议选购与立减券同等金额的产品下单'
const UPGRADES_NOT_COVERED = '\n(提示: 产品升级体验无法使用优惠券抵扣)'
const CONFIRMING = '正在确认上一个订单'

/** The orders that are being created and settled, perhaps by a checkout that the customer has left. */
let ordering: Promise<unknown> | undefined
/** The reload of discounts and prices after a refusal. */
let refreshing: Promise<unknown> | undefined

/** Creates the orders and starts their payment. A page orders only once. */
export function useCheckout() {
  const { traceId } = useParams({ traceId: text })
  const linkLogin = useLinkLogin()
  const reservation = useReservation()
  const user = useUser()

  const stage = ref<'open' | 'creating' | 'failed' | 'refused' | 'created' | 'handedOff'>('open')
  const payReturn = usePayReturn(showPaidOrders)

  const bill = useLoad(load, { immediate: false })
  const choice = usePayChoice(() => bill.data)
  const { shooter } = reservation
  const isPregnancyShoot = () => !!bill.data?.form.gestational_weeks

  /** Bookings that need another time, for example after the app was open over night. */
  const passed = computed(() => bill.data?.priced.filter(hasPassed) ?? [])
  function tellPassed() {
    const stores = uniq(passed.value.map(({ storeName }) => storeName))
    toast(`${stores.join('、')}的时间已过，请重新选择`)
  }

  async function load(): Promise<Bill | undefined> {
    await unlessLeft(withLoading(CONFIRMING, () => Promise.allSettled([ordering])))
    await unlessLeft(Promise.allSettled([refreshing]))
    const isLoggedIn = await unlessLeft(linkLogin())
    // looking at another app meanwhile loads again, but must not ask again
    if (isLoggedIn) await (telling ??= tell().finally(() => (telling = undefined)))
    return loadBill()
  }

  let telling: Promise<void> | undefined
  /** Toast for the next bill, in place of the notice on the best price. */
  let billNotice = ''

  async function tell() {
    const last = await unlessLeft(withLoading(CONFIRMING, findLastCreated))
    if (last) billNotice = await tellOfLast(last)
  }

  onPageShow(() => {
    if (!payReturn.hasReturned && (stage.value === 'open' || stage.value === 'failed')) void bill.reload()
  })

  let filled = newShooter()
  watch(
    () => bill.data,
    loaded => {
      if (!loaded) return
      const { username, birthday, sex } = loaded.form
      const known = {
        userName: username?.value || user.base.name || '',
        userBirth: birthday?.value || user.base.birth || '',
        userSex: sex?.value ?? '',
      }
      // keep what the customer has entered
      for (const field of ['userName', 'userBirth', 'userSex'] as const)
        if (shooter[field] === filled[field]) shooter[field] = known[field]
      filled = { ...filled, ...known }

      choice.updateMethod()
      trackDetails(loaded.priced)
      const [only, ...others] = loaded.priced
      const isBestPrice = stage.value === 'open' && !others.length && savingOf(only) > 0
      if (billNotice) toast(billNotice)
      else if (passed.value.length) tellPassed()
      else if (isBestPrice) toast('您已享有最佳优惠，请下单')
      billNotice = ''
      // the back end has no such order, so the customer can try again
      if (stage.value === 'failed') stage.value = 'open'
    },
    { flush: 'sync' },
  )

  const canSubmit = computed(() => stage.value === 'open' && bill.status === 'done' && !!bill.data)
  /** After a failed reload, the last bill stays, unless an order may have been made with it. */
  const isLost = computed(() => bill.status === 'failed' && (stage.value !== 'open' || !bill.data))

  const { run: submitOnce } = useExclusive(async () => {
    // the customer sees the new bill before paying it
    if (bill.status === 'failed') return bill.reload()
    if (!canSubmit.value) return
    // a time can also pass while the customer stays on this page
    updateNow()
    if (passed.value.length) return tellPassed()
    const missing = missingOf(shooter, isPregnancyShoot())
    if (missing) return toast(missing)

    const wasted = wastedCoupon(bill.data!.priced)
    const content = WASTE_WARNING + (wasted?.detail.includeAddtionNode ? '' : UPGRADES_NOT_COVERED)
    if (wasted && !((await confirm({ content, confirmText: '继续支付' })) && canSubmit.value)) return

    sensors.track('create_order_user_birthday', { birth: shooter.userBirth })
    if (choice.due && !choice.method) return toast('请选择支付方式')
    stage.value = 'creating'
    await withLoading('加载中～', () => (ordering = order(bill.data!)))
  })

  const submit = () => (stage.value === 'handedOff' ? payReturn.endWait() : submitOnce())

  function toCreation({ priced, giftCard }: Bill): OrderCreation & { orders: PricedBooking[] } {
    const isForPregnancy = ({ products }: PricedBooking) =>
      products.some(({ productId }) => settings.pregnancyProductIds.includes(String(productId)))
    return {
      channel: reservation.mode.from === 'staff' ? OrderSource.CRM : OrderSource.DEFAULT,
      platform: traceId ? 'wx_live' : ORDER_PLATFORM,
      userInfo: toShooterInfo(shooter, user.base, isPregnancyShoot()),
      retailSkuMap: reservation.reserveRetailSkuMap as OrderCreation['retailSkuMap'],
      orders: priced.map((booking, index) => ({
        ...booking,
        giftCardMoney: choice.usesGiftCard ? giftCard.shares[index] : 0,
        note: shooter.pregnancyWeek && isForPregnancy(booking) ? `孕周${shooter.pregnancyWeek}` : undefined,
        localLiveInfo: traceId && index === 0 ? { traceId } : undefined,
      })),
    }
  }

  async function order(ordered: Bill) {
    const isHere = presence()
    const creation = toCreation(ordered)
    const pending = toPending(
      ordered.priced,
      reservation.mode.from === 'cart' ? useCity().currentCity().code : undefined,
    )
    pendingOrders.write(pending)

    const create = () => createOrderApi(creation)
    let found: CreatedOrders | undefined
    const hasArrived = async () => !!(found = await findCreated(pending))
    let created
    try {
      created = await untilKnown('newOrders', create, hasArrived)
    } catch (failure) {
      return fail(failure as Error, creation.orders, isHere)
    }
    stage.value = 'created'
    // who has left may be booking something else, or the same again
    if (isHere()) reservation.reserveOrderList = []
    const coupons = useCoupons()
    coupons.curChooseOrderWithCoupon = {}
    void loadAnew(coupons.getAllCoupon)
    await removeFromCart(pending)
    // The reply with the numbers was lost. Without a booking, this leads to the orders.
    if (!created) return void (found && isHere() && tellOfLast(found))

    trackSubmit(creation.orders, !shooter.isNotSelf, created)
    try {
      await pay(created.payOrders, created.isSplitPay, isHere)
    } catch (failure) {
      ignoreApiError(failure)
      if (isHere()) explainUnpaid(failure as Error, created.payOrders)
    }
  }

  async function fail(failure: Error, bookings: PricedBooking[], isHere: () => boolean) {
    // the customer declined to log in, and can try again
    if (lacksLogin(failure)) {
      pendingOrders.remove()
      stage.value = 'open'
      return
    }
    stage.value = 'failed'
    ignoreApiError(failure)
    if (failure instanceof Outdated) return
    monitor.onReservationError({ ...failure, message: failure.message })
    trackSubmit(bookings, !shooter.isNotSelf, { failReason: failure.message })
    if (isHere()) toast(failure.message)
    if (!isRefusal(failure)) return void bill.reload()
    stage.value = 'refused'
    pendingOrders.remove()
    reservation.reopen(bookings)
    // so that a refused coupon or price is not offered again
    void loadAnew(useCoupons().getAllCoupon)
    refreshing = Promise.all([refreshDiscounts(), refreshPrices()]).catch(ignoreApiError)
  }

  /** Goes back to the times, for the bookings that have passed. A refusal has reopened its own before. */
  function chooseAgain() {
    // the page of times may have been left on an earlier day
    updateNow()
    reservation.reopen(passed.value)
    reservation.takeNextOpen()
    appRouter.back()
  }

  /** Discounts may have changed since the booking was made. */
  async function refreshDiscounts() {
    const { discountStoreId } = reservation
    const discounts = useDiscountRules()
    await Promise.all([
      discounts.getCityDiscountRules(useCity().currentCity().code),
      discountStoreId && discounts.getProdDiscountRule(discountStoreId),
    ])
    // the customer can have begun another booking meanwhile
    if (reservation.mode.from !== 'staff')
      reservation.discountRules = discounts.getDiscountRule(reservation.discountStoreId)
  }

  /** If the customer has left, the next checkout tells them of the orders. */
  async function pay(payOrders: PayOrder[], isSplit: boolean, isHere: () => boolean) {
    const due = await settleZero(payOrders)
    if (!isHere()) return
    pendingOrders.finish(numbersOf(payOrders))
    if (!due.length) return toastThen('支付成功', () => openPaid(payOrders))
    stage.value = 'handedOff'
    ordering = undefined
    await handOffPay({ orders: due, isSplit, type: choice.method ?? 'wx' })
  }

  const isDisabled = computed(() => stage.value === 'failed' || stage.value === 'created')
  const mustChooseAgain = computed(
    () => stage.value === 'refused' || (stage.value === 'open' && passed.value.length > 0),
  )
  const isOrdered = computed(() => stage.value === 'created' || stage.value === 'handedOff')
  return { bill, choice, shooter, submit, chooseAgain, isLost, isDisabled, mustChooseAgain, isOrdered }
}

const numbersOf = (orders: PayOrder[]) => orders.map(({ orderNum }) => orderNum)

function explainUnpaid({ message }: Error, payOrders: PayOrder[]) {
  pendingOrders.finish(numbersOf(payOrders))
  toastThen(`订单已经生成，支付失败：${message}`, openOrders, { icon: 'error' })
}
