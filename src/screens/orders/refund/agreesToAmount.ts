import { moneyText } from '@/core/money'
import { confirm, withLoading } from '@/core/notices'
import { afterEarlierChanges } from '@/core/untilKnown'
import { getRefundInfo } from '@/studio/order/api'
import type { RefundRequest } from '@/studio/order/refundReasons'

/** Near the shoot, a refund costs a fee. Asks again if the amount has changed since the customer has seen it. */
export async function agreesToAmount(request: RefundRequest) {
  const { realAllowRefundMoney: money } = await withLoading('', async () => {
    // the shoot may just be moving to a day that costs the fee
    await afterEarlierChanges()
    return getRefundInfo(request.orderNum)
  })
  const { shownMoney } = request
  if (money === shownMoney) return true
  const content = `退款金额已由¥${moneyText(shownMoney, 2)}变为¥${moneyText(money, 2)}，是否继续退款？`
  if (!(await confirm({ content, confirmText: '继续退款' }))) return false
  // so that the account page does not ask the same again
  request.shownMoney = money
  return true
}
