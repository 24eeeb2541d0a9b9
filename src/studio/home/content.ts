import { once } from 'es-toolkit'
import { computed, effectScope, watch } from 'vue'
import { whenReconnected } from '@/core/network'
import { silently } from '@/core/request'
import { session } from '@/core/session'
import { isAwaited, useLoad } from '@/core/useLoad'
import { userData } from '@/core/userData'
import { useCityId } from '../city/useCityId'
import { useAuth } from '../login/store'
import { useUser } from '../user/store'
import { useHome } from './store'

/**
 * The home tab's content, reloaded for each customer and city. The app calls this at the start, before the
 * tab exists.
 */
export const useHomeContent = once(() => effectScope(true).run(homeContent)!)

function homeContent() {
  const home = useHome()
  const user = useUser()
  const auth = useAuth()
  const cityId = useCityId()

  /** Loads for the current city, and tells whether the displayed content belongs to another one. */
  function forCity(load: (cityId: string, isNewCity: boolean) => Promise<void>) {
    // starts with the city of the last visit; undefined while content of two cities may be displayed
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

  // Banners and recommendations depend on the customer. After a restart, the customer of the last visit is
  // known before the silent login has succeeded, so that nothing is loaded twice.
  const content = useLoad(forCity(home.getHomeData), {
    watch: [cityId, () => auth.userAuthInfo.unionId],
  })
  const articles = useLoad(forCity(home.getHomeArticles), { watch: cityId })
  const awaitsBanners = isAwaited(content)

  // the back end knows the customer by the login token
  const hotProducts = useLoad(forCity(home.getHomeHotProducts), {
    watch: [cityId, () => (session.hasToken() ? (user.base.id ?? userData.owner()) : undefined)],
  })
  const order = useLoad(home.getHomeUseOrderInfo, { immediate: false })
  const loadOrder = order.reload

  function retry() {
    for (const part of [content, articles, hotProducts, order])
      if (part.status === 'failed') void part.reload()
  }
  let failures = 0
  watch(
    () => [content, articles, hotProducts].some(({ status, refusal }) => status === 'failed' && !refusal),
    isLost => isLost && whenReconnected(() => silently(retry), ++failures),
  )

  watch(() => user.isLoggedIn, loadOrder)

  return {
    /** Reloads everything that failed. */
    retry,
    /** There is nothing to show. */
    failed: computed(() => content.status === 'failed' && articles.status !== 'loading' && !home.hasContent),
    showsBanners: computed(() => awaitsBanners.value || home.homeTopBanner.length > 0),
    awaitsStories: isAwaited(articles),
    /** The marketing bubble would cover an order's card, so it waits until there is certainly none. */
    allowsBubble: computed(
      () => user.isLoggedIn && order.status !== 'loading' && !home.homeUseOrderInfo?.indexStatus,
    ),
    /** Called when the customer returns to the tab. */
    refresh() {
      void loadOrder()
      retry()
    },
    reload: () => Promise.all([content, articles, hotProducts].map(part => part.reload())),
  }
}
