import { type Properties, sensors } from '@/core/analytics'

/** Sends the events about posts of one page. */
export const postTracker =
  (page_name: string) =>
  (event: string, { contentId }: { contentId: number }, more: Properties = {}) =>
    sensors.track(event, { content_id: contentId, content_type: 'vu', page_name, ...more })
