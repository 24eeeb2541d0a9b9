import { computed, ref, shallowRef, watch } from 'vue'
import { ApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { presence, unlessLeft } from '@/core/navigation/presence'
import { refreshData } from '@/core/navigation/refreshData'
import { useLoad } from '@/core/useLoad'
import { waitForCity } from '@/studio/city/waitForCity'
import { useCity } from '@/studio/city/store'

/** Whether something is sold in the current city, by the latest reply. */
export type SaleState = 'loading' | 'ok' | 'off' | 'noCity' | 'noStore' | 'failed'

const REFUSALS: Record<string, SaleState> = {
  S044SPU101: 'off',
  S044SPU102: 'noCity',
  S044SPU103: 'noStore',
  S044PCK001: 'off',
  S044PCK002: 'noCity',
  S044PCK003: 'noStore',
  S044PCK004: 'off',
  S044PCK005: 'noCity',
  S044PCK006: 'noStore',
}

interface Options<Item> {
  brand?: string
  /** The city of a link. It is used until the customer chooses another one. */
  linkCityId?: string
  /** Resolves with undefined when the city does not sell it. */
  load: (cityId: string) => Promise<Item | undefined>
  /** The cities that sell it. */
  validCities: () => Promise<number[]>
  /** Runs after each load, unless a newer one has started. `isVisit` is false when `renew` has loaded it. */
  loaded?: (state: SaleState, isVisit: boolean) => void
}

/**
 * A product or package for the current city. It waits until the city is known, and reloads when it changes.
 */
export function useSaleItem<Item>({ brand, linkCityId, load, validCities, loaded }: Options<Item>) {
  const item = shallowRef<Item>()
  const cityId = ref('')
  const isHere = presence()
  let isVisit = true

  const reply = useLoad(ask, { immediate: false })
  /** After a failed reload, the product stays, unless it is for the previous city. */
  const isLost = () => reply.status === 'failed' && reply.data?.askedCity !== cityId.value
  const state = computed(() => (isLost() ? 'failed' : (reply.data?.state ?? 'loading')))
  watch(
    () => reply.status,
    status => {
      if (status === 'loading') return
      item.value = reply.data?.item ?? item.value
      loaded?.(status === 'failed' ? 'failed' : state.value, isVisit)
      if (status === 'done') isVisit = false
    },
    { flush: 'sync' },
  )

  /** Converts refusals that mean "not sold here" into a state. */
  async function ask(): Promise<{ state: SaleState; item?: Item; askedCity: string }> {
    const askedCity = (cityId.value = linkCityId || useCity().currentCity().code)
    if (!askedCity) {
      if (isHere()) void appRouter.push('city', { untilLocated: true })
      throw new ApiError('缺少城市id')
    }
    try {
      const item = await load(askedCity)
      return { state: item ? 'ok' : 'noCity', item, askedCity }
    } catch (failure) {
      if (failure instanceof ApiError && REFUSALS[failure.code])
        return { state: REFUSALS[failure.code], askedCity }
      throw failure
    }
  }

  function reload() {
    isVisit = true
    return renew()
  }

  /** Loads the latest price for a customer who is back after a long time. */
  function renew() {
    // keep a product on the screen while reloading, but remove a notice
    if (state.value !== 'ok') reply.data = undefined
    return reply.reload()
  }

  refreshData.on(() => {
    // only a choice by the customer counts, not an automatic change to the located city
    if (useCity().userCity.code) linkCityId = undefined
    return reload()
  })
  if (linkCityId) void reload()
  else void waitForCity().then(reload)

  /** Offers the cities that sell it. A choice reloads the product. */
  async function pickCity() {
    const cityIds = await unlessLeft(validCities())
    const city = useCity()
    city.availableCity = cityIds
    city.filterCity = true
    void appRouter.push('city', { filterCity: true, brand })
  }

  return { state, item, cityId, reload, renew, pickCity }
}
