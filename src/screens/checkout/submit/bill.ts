import { computed, reactive, toRaw, toRefs } from 'vue'
import { round2 } from '@/core/money'
import { beijingMoment, now } from '@/core/time'
import { useCoupons } from '@/studio/coupon/store'
import { isInEffect } from '@/studio/discount/records'
import { fetchReserveUserFormContent } from '@/studio/order/api'
import { useReservation } from '@/studio/reservation/store'
import { useUser } from '@/studio/user/store'
import { spreadGiftCard, totalOf } from './giftCard'
import { priceBookings, type PricedBooking } from './pricing'

const SHOOTER_FORM = 'order_shoot_user_info'

export type Bill = NonNullable<Awaited<ReturnType<typeof loadBill>>>

/** The new bookings with store, time and price. Undefined when there are none. */
export async function loadBill() {
  const reservation = useReservation()
  const coupons = useCoupons()
  const user = useUser()
  const all = reservation.reserveOrderList
  const bookings = all.filter(({ isSelected, orderNum }) => isSelected && !orderNum)
  if (!bookings.length) return undefined

  const [forms] = await Promise.all([
    fetchReserveUserFormContent({
      modules: [SHOOTER_FORM],
      productIds: all.flatMap(({ products }) => products.map(({ productId }) => productId)),
      storeIds: all.map(({ storeId = 0 }) => storeId),
    }),
    coupons.getAllCoupon(),
    user.getUserMoney(),
  ])
  const { canUseCoupon, mode, discountRules } = reservation
  const usable = canUseCoupon ? coupons.canUseCouponList().filter(({ applyIn }) => applyIn === 'zeva') : []
  // plain objects, since proxies make pricing with many coupons slow
  const priced = priceBookings(bookings.map(toRaw), usable.map(toRaw), coupons.curChooseOrderWithCoupon, {
    nodes: toRaw(reservation.reserveNodeMap),
    retailNodes: toRaw(reservation.reserveRetailSkuMap),
    // drop discounts that have ended since, except those that an employee has promised
    rules: mode.from === 'staff' ? discountRules : discountRules.filter(rule => isInEffect(rule, now())),
    packageRules: reservation.reservePackageRules,
  })
  return {
    form: forms[SHOOTER_FORM] ?? {},
    priced,
    canUseCoupon,
    giftCard: spreadGiftCard(priced, user.base),
  }
}

export const hasPassed = ({ reserveTime }: PricedBooking) => beijingMoment(reserveTime) <= now()

/** How the bill is paid: gift cards first, and the rest by one payment service. */
export function usePayChoice(bill: () => Bill | undefined) {
  const { wantsGiftCard, method } = toRefs(useReservation().payment)
  const usesGiftCard = computed(() => wantsGiftCard.value && !!bill()?.giftCard.available)
  const due = computed(() => {
    const { priced = [], giftCard } = bill() ?? {}
    return Math.max(0, round2(totalOf(priced) - (usesGiftCard.value ? (giftCard?.available ?? 0) : 0)))
  })

  /** Preselects a service when there is something left to pay. */
  function updateMethod() {
    method.value = usesGiftCard.value && !due.value ? undefined : (method.value ?? 'wx')
  }
  function switchGiftCard(on: boolean) {
    wantsGiftCard.value = on
    updateMethod()
  }
  return reactive({ usesGiftCard, method, due, switchGiftCard, updateMethod })
}
