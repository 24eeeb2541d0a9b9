import { sensors } from '@/core/analytics'
import { usePage } from '@/core/navigation/stack'

/** Tells analytics that a content page has opened, and from where. */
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
