import { sensors } from '@/core/analytics'
import { settings } from '@/core/settings'
import type { ActivityInfo } from '@/studio/order/activities'

export const PAGE_NAME = '订单-首页'

export const trackBanner = (type: 'button' | 'link', name: string) =>
  sensors.track('order_bannerClick', { banner_area_type: type, banner_area_name: name })

export const trackOnPage = (event: string, text: string) =>
  sensors.track(event, { page_name: PAGE_NAME, text })

/** Ignores activities without valid analytics data. */
export function trackActivity({
  reportData = '',
  buttonTip,
  activityType,
  activityName,
  orderNum,
}: ActivityInfo) {
  let report: object
  try {
    report = JSON.parse(reportData)
  } catch {
    return
  }
  const ofLink = {
    banner_area_type: 'link',
    banner_area_name: buttonTip,
    activity_type: activityType,
    activity_name: activityName,
  }
  sensors.track(
    'order_banner_click',
    activityType === 'heartbeat_experience'
      ? { page_name: PAGE_NAME, text: settings.experienceProgramName, order_no: orderNum }
      : { ...ofLink, ...report },
  )
}
