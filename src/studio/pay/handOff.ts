import { useEventListener } from '@vueuse/core'
import { delay, partition } from 'es-toolkit'
import { onScopeDispose } from 'vue'
import { openAddress } from '@/core/address'
import { appRouter } from '@/core/navigation/appRouter'
import { isOnScreen, topPage, usePage } from '@/core/navigation/stack'
import { settings } from '@/core/settings'
import { shell } from '@/core/shell/bridge'
import { phoneClock } from '@/core/time'
import { untilKnown } from '@/core/untilKnown'
import { getOrderDetailApi, getOrderListApi } from '../order/api'
import type { PayOrder } from '../order/creation'
import { alipayAddress, type HandOver, PAYMENT_PAGE, wechatAddress, wechatQuery } from './addresses'
import { zeroPayApi } from './api'
import { isFree, type PayMethod } from './records'

/** Settles orders with nothing to pay, and returns the others. */
export async function settleZero(orders: PayOrder[]) {
  const [free, due] = partition(orders, isFree)
  if (free.length)
    await untilKnown(
      `order-${free[0].orderNum}`,
      () => zeroPayApi(free),
      () => areSettled(free),
    )
  return due
}

/** The orders are settled together, so checking one is enough. */
async function areSettled(orders: PayOrder[]) {
  const shoot = orders.find(({ orderType }) => orderType === 'order')
  if (shoot) return (await getOrderDetailApi(shoot)).state === 'wait_shooting'
  // goods are only found with their shoot
  const { list } = await getOrderListApi({ status: 'total', page: 1, pageSize: 20 })
  const goods = list.flatMap(({ retailOrder }) => retailOrder)
  return goods.some(({ num, state }) => num === orders[0].orderNum && state === 'paid')
}

export const openPaid = (orders: PayOrder[]) =>
  void appRouter.replaceAll('paySuccess', { onums: orders.map(({ orderNum }) => orderNum).join('_') })

/**
 * The time in ms that another app may take to open. Until then, this app can go to the background and back
 * although the customer has not returned.
 */
export const OPENING_TIME = 3000

/** A running payment. It is saved in the page's history entry, which survives a reload. */
interface Mark {
  route: string
  since: number
  orders: PayOrder[]
  memo?: unknown
}

function readMark(): Mark | undefined {
  const mark: Mark | null = history.state?.payMark
  // `replace` keeps the state of the entry, so compare the route
  return mark && mark.route === topPage()?.routeName ? mark : undefined
}
const writeMark = (mark: Mark | null) =>
  history.replaceState({ ...history.state, payMark: JSON.parse(JSON.stringify(mark)) }, '')
const openingTimeLeft = (mark?: Mark) => (mark ? Math.max(0, mark.since + OPENING_TIME - phoneClock()) : 0)

/** Opens a payment mini program; ignores repeated taps. `usePayReturn` passes `memo` to `onReturn`. */
export async function handOffPay({
  type,
  memo,
  ...handOver
}: HandOver & { type: PayMethod; memo?: unknown }) {
  if (openingTimeLeft(readMark())) return
  writeMark({ route: topPage()?.routeName ?? '', since: phoneClock(), orders: handOver.orders, memo })

  try {
    await OPEN_MINI_PROGRAM[type](handOver)
  } catch (failure) {
    writeMark(null)
    throw failure
  }
}

const OPEN_MINI_PROGRAM: Record<PayMethod, (handOver: HandOver) => unknown> = {
  wx(handOver) {
    const native = shell()
    if (!native) return openAddress(wechatAddress(handOver))
    const opening = native.navigateToWxMiniprogram({
      appId: settings.wechatPayAccountId,
      appPath: `${PAYMENT_PAGE}?${wechatQuery(handOver)}`,
      envVersion: 'release',
    })
    // phones may answer only when the customer is back, or never
    return Promise.race([opening, delay(OPENING_TIME)])
  },
  alipay: handOver => openAddress(alipayAddress(handOver)),
}

/**
 * Call it in the setup of a page that uses `handOffPay`. `onReturn` runs once when the customer is back, paid
 * or not; if the browser has reloaded the app, it runs immediately. With `untilSettled`, it runs at every
 * return until the page calls `settle`.
 */
export function usePayReturn<Memo = undefined>(
  onReturn: (orders: PayOrder[], memo: Memo) => unknown,
  { untilSettled = false } = {},
) {
  const page = usePage()
  const currentMark = () => (isOnScreen(page) ? readMark() : undefined)
  let timer: ReturnType<typeof setTimeout> | undefined

  function handleReturn() {
    const mark = currentMark()
    clearTimeout(timer)
    if (!mark) return false
    if (!untilSettled) writeMark(null)
    onReturn(mark.orders, mark.memo as Memo)
    return true
  }
  function handleReturnOnceOpened() {
    const mark = currentMark()
    clearTimeout(timer)
    if (mark) timer = setTimeout(handleReturn, openingTimeLeft(mark))
  }

  useEventListener(document, 'resume', handleReturnOnceOpened)
  useEventListener(document, 'visibilitychange', () =>
    // hidden again: the other app has only opened now, so the customer has not returned
    document.visibilityState === 'visible' ? handleReturnOnceOpened() : clearTimeout(timer),
  )
  useEventListener(window, 'pageshow', ({ persisted }) => persisted && handleReturn())
  onScopeDispose(() => clearTimeout(timer))

  return {
    /** Whether the customer's return has reloaded the app. */
    hasReturned: handleReturn(),
    /** Ends the payment when the other app never opened. */
    endWait: () => void (openingTimeLeft(currentMark()) || handleReturn()),
    settle: () => currentMark() && writeMark(null),
  }
}
