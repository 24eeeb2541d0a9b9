import { computed, ref, shallowRef, watch } from 'vue'
import { openAddress } from '@/core/address'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { PRICE_CHANGES_WITH_STORE, PRICE_CHANGES_WITH_TIME } from '@/core/failureCodes'
import { loadAnew } from '@/core/loadAnew'
import { appRouter } from '@/core/navigation/appRouter'
import { presence, unlessLeft } from '@/core/navigation/presence'
import { confirm, toast, toastThen, withLoading } from '@/core/notices'
import { settings } from '@/core/settings'
import { useExclusive } from '@/core/useExclusive'
import { useOrders } from '@/studio/order/store'
import { fetchAdjustNoList } from '@/studio/price/adjustments'
import { type DayActivity, isActivitySlot, type ReserveTip } from '@/studio/reservation/activities'
import { type Day, type DayStore, toCandidate } from '@/studio/reservation/days'
import { bookingFor, splitByStore } from '@/studio/reservation/split'
import { useReservation } from '@/studio/reservation/store'
import { checkAppointment, getPopConfig } from '@/studio/reservation/timesApi'
import type { BookingTask } from './bookingTask'

export interface Slot {
  store: DayStore
  date: string
  time: string
}

export interface TipsQuestion {
  time: string
  tips: ReserveTip[]
  answer: (agrees: boolean) => void
}

interface Options {
  /** Resolves when the slot's day and its activity are loaded. `day` is undefined after a failure. */
  chosenDay: () => Promise<{ day?: Day; activity?: DayActivity }>
  /** For changes of an order: also refuses the slot when the back end's check returns false. */
  refusesFalse?: boolean
  writesSeconds?: boolean
  /** Runs after the customer has confirmed the notes, before anything is saved. */
  onAgreed?: (slot: Slot) => void
  onBooked: (slot: Slot, isSplit: boolean) => void
  /** The slot was refused and may be taken. */
  onRefused: () => void
}

/** Checks a slot, shows notes, and saves it with the day's prices, or changes the time of the order. */
export function useConfirmSlot({ booking, order }: BookingTask, options: Options) {
  const reservation = useReservation()
  watch(
    () => booking.isSelected,
    isSelected => isSelected || options.onRefused(),
  )
  const question = shallowRef<TipsQuestion>()
  const isChanged = ref(false)

  const { run, running } = useExclusive(
    (slot: Slot) => (isChanged.value ? Promise.resolve() : take(slot).catch(ignoreApiError)),
    { quiet: 300 },
  )

  async function take(slot: Slot) {
    const { store, date, time } = slot
    const reserveTime = `${date} ${time}:00`
    const change = order && { orderNo: order.num, reserveTime, storeId: store.storeId }
    if (!order && !splitByStore(booking.products, store).here.length)
      return toast('该产品本店无法拍摄，请选择其他门店')

    // the overlay keeps the customer from marking another slot meanwhile
    const checked = await withLoading('加载中', async () => {
      const { day, activity } = await unlessLeft(options.chosenDay())
      if (!day || (change && !(await unlessLeft(mayChange(change, store))))) return
      const isActivity = isActivitySlot(activity, store.storeId, time)
      const categoryIds = booking.products.flatMap(({ categoryId }) => categoryId ?? [])
      const tips = await unlessLeft(
        getPopConfig({ categoryIds, isActivitySlot: isActivity, reserveTime, orderNo: order?.num }),
      )
      return { day, tips, activityId: isActivity ? activity?.activityId : undefined }
    })
    if (!checked) return
    const { day, tips, activityId } = checked
    if (tips.length && !(await ask(reserveTime, tips))) return

    options.onAgreed?.(slot)
    await withLoading('加载中', () =>
      change ? changeOrder(change, activityId) : book(slot, day, activityId),
    )
  }

  async function mayChange(change: Parameters<typeof checkAppointment>[0], store: DayStore) {
    try {
      return (await checkAppointment(change)) || !options.refusesFalse
    } catch (failure) {
      if (!(failure instanceof ApiError) || !failure.refused) throw failure
      void explainRefusal(failure, store)
      options.onRefused()
      return false
    }
  }

  const ask = (time: string, tips: ReserveTip[]) =>
    new Promise<boolean>(answer => (question.value = { time, tips, answer })).finally(
      () => (question.value = undefined),
    )

  async function changeOrder(change: Parameters<typeof checkAppointment>[0], activityId?: number) {
    const activityInfo = activityId ? { activityType: 'appointment' as const, activityId } : undefined
    const orders = useOrders()
    const isHere = presence()
    isChanged.value = await orders.modifyShootReservation({ ...change, activityInfo })
    if (!isChanged.value) return options.onRefused()
    if (isHere()) return toastThen('修改成功', () => appRouter.push('orderList'), { duration: 500 })
    // the page that the customer has returned to still shows the old time
    toast('修改成功')
    await loadAnew(() => orders.getOrderDetail({ orderNum: change.orderNo }))
  }

  async function book(slot: Slot, day: Day, activityId?: number) {
    const { store, date, time } = slot
    const { here, remaining } = splitByStore(booking.products, store)
    const productGroups = here.map(product => ({
      ...product,
      jxjyNum: Object.keys(product.jxjyNum ?? {}).length ? product.jxjyNum : {},
      services: product.services.map(service => ({
        ...service,
        servicePackageId: service.servicePackageId ?? 0,
      })),
    }))
    const rows = await unlessLeft(
      fetchAdjustNoList({ biz: booking.storeType, cityId: booking.cityId, productGroups }),
    )

    reservation.setReserveInfo(booking.id, {
      ...reservation.handleAdjustPrice(rows, productGroups, !day.isRestDay),
      storeId: store.storeId,
      store: toCandidate(store),
      time: `${date} ${time}${options.writesSeconds ? ':00' : ''}`,
      isSelected: true,
      activityId,
    })
    if (remaining.length) reservation.reserveOrderList.push(bookingFor(booking, remaining))
    // after a refused order, earlier bookings may need a time again
    const needsAnother = reservation.takeNextOpen()
    options.onBooked(slot, needsAnother)
    if (!needsAnother) await appRouter.push('payment')
  }

  return { confirmSlot: run, isConfirming: computed(() => running.value || isChanged.value), question }
}

/** Changes that alter the price can only be made by phone. */
async function explainRefusal({ code, message }: ApiError, store: DayStore) {
  const offer = {
    [PRICE_CHANGES_WITH_TIME]: [
      '因本次修改的时间产生了价格变动，如需继续修改时间请联系门店操作',
      '联系门店',
      store.phone,
    ],
    [PRICE_CHANGES_WITH_STORE]: [
      '因本次修改门店和时间产生了价格变动，如需继续修改门店或时间请联系小青禾操作',
      '联系客服',
      settings.hotline,
    ],
  }[code]
  // some codes are not shown by the request layer
  if (!offer) return toast(message, { duration: 1500 })
  const [content, confirmText, phone] = offer
  if (await confirm({ content, confirmText, showCancel: false, maskClosable: true }))
    openAddress(`tel:${phone}`)
}
