import { ignoreApiError, isRefusal } from '@/core/apiError'
import { loadAnew } from '@/core/loadAnew'
import { appRouter } from '@/core/navigation/appRouter'
import { confirm, toast, withLoading } from '@/core/notices'
import { now } from '@/core/time'
import { makeOnce, untilKnown } from '@/core/untilKnown'
import { useCoupons } from '../coupon/store'
import { showJumpMiniPop } from '../links/showJumpMiniPop'
import { cancelOrderApi, deleteOrderApi } from './api'
import { withBooking } from './lookPhoto'
import { cancelLookPhotoAppointment } from './lookPhotoApi'
import { claimsOf } from './offers'
import type { Order } from './records'
import { followMove, followRefund, showPickUpCode } from './routes'
import { isFamily, moveRoute, refundRoute } from './rules'
import { useOrders } from './store'
import { bookViewing, changeViewing, confirmViewing } from './viewing'
import { PENDING_STATE_TEXTS } from './vocabulary'

/** The effect of an action on the list. */
export type Outcome = 'changed' | 'removed' | undefined

/** The customer has already seen a failure. After a refusal the card is out of date, so it is loaded again. */
const action =
  (run: (order: Order) => Promise<Outcome | void> | void) =>
  async (order: Order): Promise<Outcome> => {
    try {
      return (await run(order)) ?? undefined
    } catch (failure) {
      ignoreApiError(failure)
      return isRefusal(failure) ? reloadCard(order.num) : undefined
    }
  }

async function reloadCard(orderNum: string): Promise<Outcome> {
  const orders = useOrders()
  try {
    await orders.getOrderDetail({ orderNum })
    return 'changed'
  } catch (failure) {
    ignoreApiError(failure)
    if (!isRefusal(failure)) return
    delete orders.orderMap[orderNum]
    return 'removed'
  }
}

/** All actions on an order. They ask for confirmation where needed. */
export function useOrderActions() {
  const orders = useOrders()

  /** Applies the `known` changes at once, in case the reload of the order fails. */
  async function afterCancelling(order: Order, known: Partial<Order>) {
    if (orders.orderMap[order.num]) orders.update([{ ...order, ...known }])
    await loadAnew(() => orders.getOrderDetail({ orderNum: order.num }))
    toast('取消成功')
    return 'changed' as const
  }

  /** The back end refuses to return deleted orders. */
  async function isDeleted(orderNum: string) {
    try {
      await orders.getOrderDetail({ orderNum })
      return false
    } catch (failure) {
      if (isRefusal(failure)) return true
      throw failure
    }
  }

  return {
    cancel: action(async order => {
      if (!(await confirm({ content: '确定取消该订单？', confirmText: '确定' }))) return
      return withLoading('加载中', async () => {
        const hasArrived = async () => {
          const { state } = await orders.getOrderDetail({ orderNum: order.num })
          return state === 'canceled'
        }
        await makeOnce(`order-${order.num}`, () => cancelOrderApi(order.num), hasArrived)
        void loadAnew(useCoupons().getAllCoupon)
        return afterCancelling(order, { state: 'canceled' })
      })
    }),

    remove: action(async order => {
      const { num: orderNum, isPc, state } = order
      if (isPc && state === 'submitted') return toast('请联系门店工作人员操作哦～')
      const claims = claimsOf(order).join('、')
      const losses = (claims && `不能再办理${claims}，`) + '照片将无法恢复'
      const content = `删除订单后，${losses}，我们将同步为您删除该订单相关的照片、vu动态、客片秀，是否确定删除？`
      if (!(await confirm({ content, confirmText: '确定' }))) return
      return withLoading('加载中', async () => {
        const remove = () => deleteOrderApi(orderNum).then(Boolean)
        if ((await untilKnown(`order-${orderNum}`, remove, () => isDeleted(orderNum))) === false) return
        delete orders.orderMap[orderNum]
        toast('删除成功')
        return 'removed'
      })
    }),

    changeShootTime: action(order => followMove(order, moveRoute(order, now()))),
    refund: action(order => followRefund(order, refundRoute(order, now()))),

    takeRetail: action(async order => {
      if (isFamily(order)) return showJumpMiniPop()
      if (order.retailOrder.length === 1) return showPickUpCode(order.num, order.retailOrder[0].num)
      await appRouter.push('retailTakeList', { orderNo: order.num })
    }),

    bookViewing: action(bookViewing),
    changeViewing: action(order => changeViewing(order, { dialText: '拨号', expires: true, asks: true })),

    cancelViewing: action(async order => {
      if (!(await confirmViewing(order, '取消'))) return
      return withLoading('加载中', async () => {
        const orderNum = order.num
        const hasArrived = async () => !(await orders.getLookPhotoOrderInfo(orderNum)).appointmentInfo
        const cancel = () => cancelLookPhotoAppointment({ orderNum }).then(Boolean)
        if ((await makeOnce(`order-${orderNum}`, cancel, hasArrived)) === false) return
        return afterCancelling(order, {
          stateText: PENDING_STATE_TEXTS.wait_looking,
          lookPhotoAppointment: withBooking(order.lookPhotoAppointment),
        })
      })
    }),
  }
}
