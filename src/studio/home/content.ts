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
  /** The city of what is on the page: at the start, that of the last visit. */
  const shownCity = ref(cityId.value)

  const content = useLoad(
    async () => {
      const asked = cityId.value
      await home.getHomeData(asked)
      if (asked === cityId.value) shownCity.value = asked
    },
    // banners and recommendations are chosen for the customer
    { watch: [cityId, () => auth.userAuthInfo.unionId] },
  )

  const hotProducts = useLoad(() => home.getHomeHotProducts(cityId.value), {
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
    /** There is nothing to show, or only what belongs to another city. */
    failed: computed(
      () => content.status === 'failed' && (shownCity.value !== cityId.value || !home.homeBrandData.length),
    ),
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
