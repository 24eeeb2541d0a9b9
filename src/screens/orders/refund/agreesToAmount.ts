import { moneyText } from '@/core/money'
import { unlessLeft } from '@/core/navigation/presence'
import { confirm, toast, withLoading } from '@/core/notices'
import { getRefundInfo } from '@/studio/order/api'
import { isRefunded } from '@/studio/order/records'
import type { RefundRequest } from '@/studio/order/refundReasons'
import { useOrders } from '@/studio/order/store'
import { afterOrderChanges } from './afterOrderChanges'

/**
 * Near the shoot, a refund costs a fee. Asks again if the amount has changed since the customer has seen it. Rejects
 * silently if the customer leaves the page meanwhile, so that nothing is filed.
 */
export async function agreesToAmount(request: RefundRequest) {
  // the shoot may just be moving to a day that costs the fee
  await afterOrderChanges(request.orderNum)
  const { realAllowRefundMoney: money } = await unlessLeft(
    withLoading('', () => getRefundInfo(request.orderNum)),
  )
  const { shownMoney } = request
  if (money === shownMoney) return true
  if (isRefunded(await unlessLeft(withLoading('', () => useOrders().getOrderDetail(request))))) {
    toast('这个订单已经申请过退款了')
    return false
  }
  const content = `退款金额已由¥${moneyText(shownMoney, 2)}变为¥${moneyText(money, 2)}，是否继续退款？`
  if (!(await confirm({ content, confirmText: '继续退款' }))) return false
  // so that the account page does not ask the same again
  request.shownMoney = money
  return true
}
