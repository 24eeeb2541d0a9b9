import { ignoreApiError } from '@/core/apiError'
import { toast } from '@/core/notices'
import { welfareSubscribe } from './api'

/** Subscribes to a message for when a sold-out reward is available again. True on success. */
export async function subscribeRestock(id: number) {
  const isSubscribed = await welfareSubscribe([
    {
      template_id: 'zeva_points_mall_stock_recover_notice',
      status: 'accept',
      event: `milestone_welfare_count_notify_${id}`,
    },
  ]).catch(ignoreApiError)
  if (isSubscribed) toast('订阅成功，请关注到货通知！')
  return !!isSubscribed
}
