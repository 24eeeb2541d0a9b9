import { until } from '@vueuse/core'
import { ignoreApiError } from '@/core/apiError'
import { latest } from '@/core/latest'
import { refreshData } from '@/core/navigation/refreshData'
import { topPage } from '@/core/navigation/stack'
import { useCart } from '@/studio/cart/store'
import type { CityChoice } from '@/studio/city/records'
import { useCity } from '@/studio/city/store'
import { useDiscountRules } from '@/studio/discount/store'
import { useProducts } from '@/studio/product/store'
import { useStores } from '@/studio/store/store'

/** Waits for all calls, also when one has failed: a reply to another would set off the next try at once. */
async function allEnded<T extends readonly unknown[]>(calls: T) {
  await Promise.allSettled(calls)
  return Promise.all(calls)
}

/** What prices and bookings need of a city. */
async function fetchCity({ code }: CityChoice) {
  const [rules, stores] = await allEnded([
    useDiscountRules().fetchCityRules(code),
    useStores().getStoresByCityCode({ cityCode: code }),
    useCity().fetchAllCity(),
  ])
  return { rules, stores }
}

function enter(
  kind: 'userCity' | 'autoCity',
  city: CityChoice,
  { rules, stores }: Awaited<ReturnType<typeof fetchCity>>,
) {
  useCity().chooseCity(kind, city)
  useDiscountRules().$patch(rules)
  useStores().stores = stores
  useProducts().clearCity()
  useCart().getShopCartTotalCount().catch(ignoreApiError)
}

/** The customer may choose another city before the first one is there. */
const fetchChosen = latest(fetchCity)

/** Takes the app to the chosen city once its prices and stores are there. If they fail to come, all stays as it is. */
export async function moveToChosen(city: CityChoice) {
  const data = await fetchChosen(city)
  if (data) enter('userCity', city, data)
}

/**
 * Takes the app to the city where the customer is, unless they have chosen one. Who is looking at a product or
 * books one keeps the city that it is for, until they are back on a tab.
 */
export async function moveToLocated(located: CityChoice) {
  const city = useCity()
  const needsNoMove = () => !!city.userCity.code || city.currentCity().code === located.code
  if (city.currentCity().code) await until(() => !!topPage()?.row.tab).toBe(true)
  if (needsNoMove()) return city.chooseCity('autoCity', located)
  const data = await fetchCity(located)
  if (needsNoMove()) return
  enter('autoCity', located, data)
  void refreshData.trigger()
}

/** Loads anew what belongs to the city in use: discounts come and go from one start to the next. */
export async function refreshCity() {
  const { code } = useCity().currentCity()
  if (!code) return
  await allEnded([
    useDiscountRules().getCityDiscountRules(code),
    useStores().getCurrentCityStores({ cityCode: code }),
    useCity().fetchAllCity(),
  ])
}
