import { ignoreApiError } from '@/core/apiError'
import { toast } from '@/core/notices'
import { welfareSubscribe } from './api'

/** Asks for a message when a sold-out reward is back: true when that was noted. */
export async function subscribeRestock(id: number) {
  const isNoted = await welfareSubscribe([
    {
      template_id: 'zeva_points_mall_stock_recover_notice',
      status: 'accept',
      event: `milestone_welfare_count_notify_${id}`,
    },
  ]).catch(ignoreApiError)
  if (isNoted) toast('订阅成功，请关注到货通知！')
  return !!isNoted
}
