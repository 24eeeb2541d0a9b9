import { once } from 'es-toolkit'
import { computed, effectScope, ref, watch } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { whenReconnected } from '@/core/network'
import { useLoad } from '@/core/useLoad'
import { useCity } from '../city/store'
import { useAuth } from '../login/store'
import { useUser } from '../user/store'
import { useHome } from './store'

/**
 * Keeps what the home tab shows that of the customer and of their city. Whoever calls this first starts it:
 * the app does so before the tab is there.
 */
export const useHomeContent = once(() => effectScope(true).run(homeContent)!)

function homeContent() {
  const home = useHome()
  const city = useCity()
  const user = useUser()
  const auth = useAuth()

  /** While a new city is being located, the last one counts; without any, the back end chooses. */
  const cityId = computed<string>(last => city.currentCity().code || last || '0')

  /** Loads for the city in use, and says whether what shows belongs to another one. */
  function forCity(load: (cityId: string, isNewCity: boolean) => Promise<void>) {
    // at the start, the city of the last visit; undefined while content of two cities may show
    let shownCity: string | undefined = cityId.value
    return async () => {
      const asked = cityId.value
      const isNewCity = asked !== shownCity
      if (isNewCity) shownCity = undefined
      try {
        await load(asked, isNewCity)
      } finally {
        if (asked === cityId.value) shownCity = asked
      }
    }
  }

  // banners and recommendations are chosen for the customer
  const content = useLoad(forCity(home.getHomeData), {
    watch: [cityId, () => auth.userAuthInfo.unionId],
  })
  /** Their room is kept until it is known whether there are any. */
  const awaitsBanners = ref(true)
  watch(
    () => content.status,
    () => (awaitsBanners.value = false),
    { once: true },
  )

  const hotProducts = useLoad(forCity(home.getHomeHotProducts), {
    watch: [cityId, () => user.isLoggedIn],
  })
  const order = useLoad(home.getHomeUseOrderInfo, { immediate: false })
  const loadOrder = order.reload

  function retry() {
    for (const part of [content, hotProducts, order]) if (part.status === 'failed') void part.reload()
  }
  watch(
    () => content.status === 'failed' || hotProducts.status === 'failed',
    hasFailed => hasFailed && whenReconnected(retry),
  )

  watch(
    () => user.isLoggedIn,
    isLoggedIn => {
      void loadOrder()
      if (isLoggedIn) user.getProtocolVersion().catch(ignoreApiError)
    },
  )

  return {
    /** Asks again for all that has failed. */
    retry,
    /** Nothing came that could be shown. */
    failed: computed(() => content.status === 'failed' && !home.hasContent),
    showsBanners: computed(() => awaitsBanners.value || home.homeTopBanner.length > 0),
    /** The bubble would cover the card of an order, so it waits until it is known that there is none. */
    allowsBubble: computed(
      () => user.isLoggedIn && order.status !== 'loading' && !home.homeUseOrderInfo?.indexStatus,
    ),
    /** The customer comes back to the tab. */
    refresh() {
      void loadOrder()
      retry()
    },
  }
}
