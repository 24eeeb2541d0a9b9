import { type Properties, sensors } from '@/core/analytics'
import type { LivingPage } from '@/core/navigation/stack'
import type { TouchPoint } from './records'

const NAMED = ['plan_name', 'test_flag', 'plan_id', 'bucket_desc', 'exper_id']

/** Analytics properties that are sent even when empty. */
export const campaignProperties = ({ campaign = {} }: TouchPoint, more: string[] = []): Properties =>
  Object.fromEntries([...NAMED, ...more].map(key => [key, campaign[key] ?? '']))

/** Tracks an event about a touch point. `unTouch` prevents the event from triggering other touch points. */
export const trackTouch = (
  page: LivingPage,
  name: string,
  properties: Properties,
  options?: { unTouch: boolean },
) => sensors.track(name, { page_name: page.row.page.slice(1), ...properties }, options)
