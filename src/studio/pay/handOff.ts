import { useEventListener } from '@vueuse/core'
import { partition } from 'es-toolkit'
import { onScopeDispose } from 'vue'
import { openAddress } from '@/core/address'
import { appRouter } from '@/core/navigation/appRouter'
import { isOnScreen, topPage, usePage } from '@/core/navigation/stack'
import { settings } from '@/core/settings'
import { shell } from '@/core/shell/bridge'
import { phoneClock } from '@/core/time'
import { untilKnown } from '@/core/untilKnown'
import { getOrderDetailApi } from '../order/api'
import type { PayOrder } from '../order/creation'
import { alipayAddress, type HandOver, PAYMENT_PAGE, wechatAddress, wechatQuery } from './addresses'
import { zeroPayApi } from './api'
import { isFree, type PayMethod } from './records'

/** Settles the orders of which nothing is due, and gives the others. */
export async function settleZero(orders: PayOrder[]) {
  const [free, due] = partition(orders, isFree)
  if (free.length)
    await untilKnown(
      () => zeroPayApi(free),
      () => areSettled(free),
    )
  return due
}

/** All of them are settled together, so one of them tells. */
async function areSettled(orders: PayOrder[]) {
  const shoot = orders.find(({ orderType }) => orderType === 'order')
  return !!shoot && (await getOrderDetailApi(shoot)).state === 'wait_shooting'
}

/** The page that thanks for paid orders. */
export const openPaid = (orders: PayOrder[]) =>
  void appRouter.replaceAll('paySuccess', { onums: orders.map(({ orderNum }) => orderNum).join('_') })

/** So long another app may take to open, in ms. The phone may flick back and forth meanwhile. */
export const OPENING = 3000

/** A payment that is under way. It stands on the page's own entry in the history, and so outlives the document. */
interface Mark {
  route: string
  since: number
  orders: PayOrder[]
  memo?: unknown
}

function readMark(): Mark | undefined {
  const mark: Mark | null = history.state?.payMark
  // an entry that is replaced keeps its state
  return mark && mark.route === topPage()?.routeName ? mark : undefined
}
// null, since the router would put a missing field back from its own copy
const writeMark = (mark: Mark | null) =>
  history.replaceState({ ...history.state, payMark: JSON.parse(JSON.stringify(mark)) }, '')
const stillOpening = (mark?: Mark) => (mark ? Math.max(0, mark.since + OPENING - phoneClock()) : 0)

/** Hands orders to a payment mini program, once however often it is tapped. `memo` comes back with them. */
export async function handOffPay({
  type,
  memo,
  ...handOver
}: HandOver & { type: PayMethod; memo?: unknown }) {
  if (stillOpening(readMark())) return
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
    return native.navigateToWxMiniprogram({
      appId: settings.wechatPayAccountId,
      appPath: `${PAYMENT_PAGE}?${wechatQuery(handOver)}`,
      envVersion: 'release',
    })
  },
  alipay: handOver => openAddress(alipayAddress(handOver)),
}

/**
 * For the start of a page that hands off. `onReturn` runs once when the customer is back, paid or not; when the
 * browser has started the app anew, before this returns. With `untilSettled` it runs at every return and reload,
 * until the page knows how the payment ended and calls `settle`.
 */
export function usePayReturn<Memo = undefined>(
  onReturn: (orders: PayOrder[], memo: Memo) => unknown,
  { untilSettled = false } = {},
) {
  const page = usePage()
  const ownMark = () => (isOnScreen(page) ? readMark() : undefined)
  let timer: ReturnType<typeof setTimeout> | undefined

  function comeBack() {
    const mark = ownMark()
    clearTimeout(timer)
    if (!mark) return false
    if (!untilSettled) writeMark(null)
    onReturn(mark.orders, mark.memo as Memo)
    return true
  }
  function comeBackOnceOpened() {
    const mark = ownMark()
    clearTimeout(timer)
    if (mark) timer = setTimeout(comeBack, stillOpening(mark))
  }

  useEventListener(document, 'resume', comeBackOnceOpened)
  useEventListener(document, 'visibilitychange', () =>
    // a return that is being held back does not count once the other app has opened after all
    document.visibilityState === 'visible' ? comeBackOnceOpened() : clearTimeout(timer),
  )
  useEventListener(window, 'pageshow', ({ persisted }) => persisted && comeBack())
  onScopeDispose(() => clearTimeout(timer))

  return {
    /** The page was started anew by the customer's return. */
    hasReturned: comeBack(),
    /** For a customer whose payment app never opened: counts as their return, once it has had its time. */
    endWait: () => void (stillOpening(ownMark()) || comeBack()),
    settle: () => ownMark() && writeMark(null),
  }
}
