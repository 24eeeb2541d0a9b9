import { computed, ref, shallowRef, watch } from 'vue'
import { ApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { presence, unlessLeft } from '@/core/navigation/presence'
import { refreshData } from '@/core/navigation/refreshData'
import { useLoad } from '@/core/useLoad'
import { cityIfAny } from '@/studio/city/located'
import { useCity } from '@/studio/city/store'

/** Whether something can be bought where the customer is: as the latest reply has it. */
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
  /** The city that a link names. It holds until the customer chooses one. */
  linkCityId?: string
  /** Nothing, where the city does not have it. */
  load: (cityId: string) => Promise<Item | undefined>
  /** The cities that sell it. */
  validCities: () => Promise<number[]>
  /** Follows each reply, whatever it said, unless a later load has begun. */
  loaded?: (state: SaleState) => void
}

/** A product or a package for the city in use: loaded once that is known, and anew for each other city. */
export function useSaleItem<Item>({ brand, linkCityId, load, validCities, loaded }: Options<Item>) {
  const item = shallowRef<Item>()
  const cityId = ref('')
  const isHere = presence()

  const reply = useLoad(ask, { immediate: false })
  const state = computed(() => (reply.status === 'failed' ? 'failed' : (reply.data?.state ?? 'loading')))
  watch(
    () => reply.status,
    status => {
      if (status === 'loading') return
      item.value = reply.data?.item ?? item.value
      loaded?.(state.value)
    },
    { flush: 'sync' },
  )

  /** A refusal that says where it is not sold is an answer, too. */
  async function ask(): Promise<{ state: SaleState; item?: Item }> {
    cityId.value = linkCityId || useCity().currentCity().code
    if (!cityId.value) {
      if (isHere()) void appRouter.push('city', { untilLocated: true })
      throw new ApiError('缺少城市id')
    }
    try {
      const item = await load(cityId.value)
      return { state: item ? 'ok' : 'noCity', item }
    } catch (failure) {
      if (failure instanceof ApiError && REFUSALS[failure.code]) return { state: REFUSALS[failure.code] }
      throw failure
    }
  }

  function reload() {
    // what shows stays until the reply is there; a notice may be wrong by now
    if (state.value !== 'ok') reply.data = undefined
    return reply.reload()
  }

  refreshData.on(() => {
    // the app also moves by itself, to where the customer is
    if (useCity().userCity.code) linkCityId = undefined
    return reload()
  })
  if (linkCityId) void reload()
  else void cityIfAny().then(reload)

  /** Lets the customer choose among the cities that sell it; the choice loads it anew. */
  async function pickCity() {
    const cityIds = await unlessLeft(validCities())
    const city = useCity()
    city.availableCity = cityIds
    city.filterCity = true
    void appRouter.push('city', { filterCity: true, brand })
  }

  return { state, item, cityId, reload, pickCity }
}
