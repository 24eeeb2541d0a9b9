import { ref } from 'vue'
import { sensors } from '@/core/analytics'
import { usePage } from '@/core/navigation/stack'
import { withLoading } from '@/core/notices'

/** What a page shows from the start, loaded behind the overlay; after a failure the customer can try again. */
export function useFirstLoad(run: () => Promise<unknown>) {
  const failed = ref(false)

  async function load() {
    failed.value = false
    try {
      await withLoading('加载中', run)
    } catch {
      failed.value = true
    }
  }
  void load()
  return { failed, load }
}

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
