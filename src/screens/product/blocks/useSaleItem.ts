import { getCurrentScope, ref, shallowRef } from 'vue'
import { ApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { refreshData } from '@/core/navigation/refresh'
import { firstLocation } from '@/studio/city/located'
import { useCity } from '@/studio/city/store'
import { cityIdsOf, type ValidCities } from '@/studio/product/records'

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
  brand: string
  load: (cityId: string) => Promise<Item>
  /** The cities that sell it. */
  validCities: () => Promise<ValidCities>
  /** Follows each reply, whatever it said, unless a later load has begun. */
  loaded?: (state: SaleState) => void
}

/** A product or a package for the city in use: loaded once that is known, and anew for each other city. */
export function useSaleItem<Item>({ brand, load, validCities, loaded }: Options<Item>) {
  const state = ref<SaleState>('loading')
  const item = shallowRef<Item>()
  const cityId = ref('')
  let run = 0

  async function reload() {
    const own = ++run
    // what shows stays until the reply is there; a notice may be wrong by now
    if (state.value !== 'ok') state.value = 'loading'
    cityId.value = useCity().currentCity().code
    if (!cityId.value) {
      state.value = 'failed'
      return void appRouter.push('city')
    }
    let next: SaleState = 'ok'
    const reply = await load(cityId.value).catch(failure => {
      next = (failure instanceof ApiError && REFUSALS[failure.code]) || 'failed'
      return undefined
    })
    if (own !== run) return
    if (reply) item.value = reply
    state.value = next
    loaded?.(next)
  }

  refreshData.on(reload)
  const page = getCurrentScope()
  void firstLocation.wait().then(() => page?.active && reload())

  /** Lets the customer choose among the cities that sell it; the choice loads it anew. */
  async function pickCity() {
    const cityIds = cityIdsOf(await validCities())
    const city = useCity()
    city.availableCity = cityIds
    city.filterCity = true
    void appRouter.push('city', { filterCity: true, brand })
  }

  return { state, item, cityId, reload, pickCity }
}
