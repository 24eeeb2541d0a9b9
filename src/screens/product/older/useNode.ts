import { shallowRef, toRaw } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { withLoading } from '@/core/notices'
import { useDiscountRules } from '@/studio/discount/store'
import type { Product, SubPackage } from '@/studio/olderCatalogue'
import { getCouldPhotoCityApi } from '@/studio/product/api'
import { useProducts } from '@/studio/product/store'
import { useStores } from '@/studio/store/store'
import { useSaleItem } from '../blocks/useSaleItem'
import { trackView } from './events'
import type { Link } from './link'

/** Used for cities without a store of the brand line. */
const HZ_CITY_CODE = '330100000'

export interface Offer {
  node: Product
  packages: SubPackage[]
  /** The current city. */
  cityId: string
  /** The city has no store of the line. Customers can ask for one, but cannot book. */
  lightUpCity: boolean
}

/** The category of a link, for its store or the current city. `shown` runs after each successful load. */
export function useNode(link: Link, shown: () => void) {
  const { nodeId, brand, storeId } = link
  const products = useProducts()
  const stores = useStores()

  /** Kept during a reload and after a failure. */
  const offer = shallowRef<Offer>()

  const { state, item, reload, renew, pickCity } = useSaleItem({
    brand,
    load,
    validCities: () => withLoading('加载中', () => getCouldPhotoCityApi(nodeId)),
    loaded(state, isVisit) {
      if (state === 'failed') return
      offer.value = state === 'ok' ? item.value : undefined
      if (isVisit) trackView(link, offer.value?.node)
      if (offer.value) shown()
    },
  })

  async function load(cityId: string): Promise<Offer | undefined> {
    if (!stores.stores.length) await stores.getCurrentCityStores({ cityCode: cityId })
    const lightUpCity =
      (brand === 'blue' && !stores.hasBlueStore) || (brand === 'gold' && !stores.hasGoldStore)
    const place = { nodeId, brand, storeId, cityId: lightUpCity ? HZ_CITY_CODE : cityId }
    const discounts = useDiscountRules()
    const kept = storeId ? undefined : products
    const [node, packages = []] = await Promise.all([
      kept?.getNodeById(nodeId) ?? products.fetchNodeDetail(place),
      kept?.getRecommendPackageByNodeId(nodeId) ??
        products.fetchRecommendPackage(place).catch(ignoreApiError),
      storeId && !discounts.getDiscountRule(storeId).length && discounts.getProdDiscountRule(storeId),
    ])
    if (!node?.children.length) return undefined
    // plain objects: they never change, and the picker reads them often
    return { node: toRaw(node), packages: packages.map(toRaw), cityId, lightUpCity }
  }

  return { state, offer, reload, renew, pickCity }
}
