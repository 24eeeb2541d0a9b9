import { until } from '@vueuse/core'
import { watch } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { latest } from '@/core/latest'
import { refreshData } from '@/core/navigation/refreshData'
import { topPage } from '@/core/navigation/stack'
import { silently } from '@/core/request'
import { useCart } from '@/studio/cart/store'
import type { CityChoice } from '@/studio/city/records'
import { useCity } from '@/studio/city/store'
import { useDiscountRules } from '@/studio/discount/store'
import { useProducts } from '@/studio/product/store'
import { useStores } from '@/studio/store/store'

// the phone can be located after the stores were loaded
watch(
  () => useCity().location,
  () => useStores().measure(),
)

/** Waits for all calls before it rejects, so that retries do not overlap. */
async function allEnded<T extends readonly unknown[]>(calls: T) {
  await Promise.allSettled(calls)
  return Promise.all(calls)
}

/** Prices and stores of a city. */
async function fetchCity({ code }: CityChoice) {
  const [rules, stores] = await allEnded([
    useDiscountRules().fetchCityRules(code),
    useStores().getStoresByCityCode({ cityCode: code }),
    useCity().fetchAllCity(),
  ])
  return { rules, stores }
}

function apply(
  kind: 'userCity' | 'autoCity',
  city: CityChoice,
  { rules, stores }: Awaited<ReturnType<typeof fetchCity>>,
) {
  useCity().chooseCity(kind, city)
  useDiscountRules().$patch(rules)
  useStores().measure(stores)
  useProducts().clearCity()
  useCart().getShopCartTotalCount().catch(ignoreApiError)
}

/** Ignores the reply for a city that is no longer selected. */
const fetchChosen = latest(fetchCity)

/** Changes the city after its prices and stores are loaded. If that fails, nothing changes. */
export async function moveToChosen(city: CityChoice) {
  const data = await fetchChosen(city)
  if (data) apply('userCity', city, data)
}

/**
 * Changes to the located city, unless the customer has chosen one. During a booking, the change waits until
 * the customer is back on a tab.
 */
export async function moveToLocated(located: CityChoice) {
  const city = useCity()
  const isSettled = () => !!city.userCity.code || city.currentCity().code === located.code
  if (city.currentCity().code) await until(() => !!topPage()?.row.tab).toBe(true)
  if (isSettled()) return city.chooseCity('autoCity', located)
  const data = await silently(() => fetchCity(located))
  if (isSettled()) return
  apply('autoCity', located, data)
  void refreshData.trigger()
}

/** Reloads the city's discounts and stores at the start of the app. */
export async function refreshCity() {
  const { code } = useCity().currentCity()
  if (!code) return
  await allEnded([
    useDiscountRules().getCityDiscountRules(code),
    useStores().getCurrentCityStores({ cityCode: code }),
    useCity().fetchAllCity(),
  ])
}
