import { type Properties, sensors } from '@/core/analytics'

/** Tracks events about posts for one page. */
export const postTracker =
  (page_name: string) =>
  (event: string, { contentId }: { contentId: number }, more: Properties = {}) =>
    sensors.track(event, { content_id: contentId, content_type: 'vu', page_name, ...more })
