import { sensors } from '@/core/analytics'
import { usePage } from '@/core/navigation/stack'

/** Tracks the opening of a content page and the page before. */
export function usePageView() {
  const { from, routeTitle } = usePage()
  return () =>
    sensors.track('onPageView', {
      page_souce: from,
      page_name: routeTitle,
      page_id: 0,
      page_url: '',
      page_content: '',
    })
}
