import { whenever } from '@vueuse/core'
import { computed, ref } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { session } from '@/core/session'
import { type Load, useLoad } from '@/core/useLoad'
import type { StoreType } from '../brands/records'
import { useCity } from '../city/store'
import type { Sku } from '../sku/records'
import { getBrandShopCartDataByCityId, getShopCartNumByBrandModule } from './api'
import { fetchSkusOf } from './bookEntries'
import { CART_BRANDS, type CartEntry, idsOf } from './records'
import { useCart } from './store'

const BRANDS = CART_BRANDS.map(({ key }) => key)

interface Shown {
  /** The lines with entries. */
  brands: StoreType[]
  brand: StoreType
  entries: CartEntry[]
  /** Prices for the booking. Undefined after a failure; the booking then loads them again. */
  skus?: Sku[]
}
const NOTHING: Shown = { brands: [], brand: 'blue', entries: [] }

/**
 * The cart's entries, one brand line at a time. Price, coupons and booking use `checked`, which only has
 * entries that can be booked now.
 */
export function useCartEntries(preferred: () => (StoreType | '' | undefined)[]) {
  const cart = useCart()

  /** The tapped tab. Default: the first preferred line with entries. */
  const tapped = ref<StoreType>()
  const content: Load<Shown> = useLoad(fetchShown, { overlay: '加载中', immediate: false })
  const shown = computed(() => content.data ?? NOTHING)
  /** The tab changes at once, before its entries are loaded. */
  const brand = computed(() => (content.status === 'loading' && tapped.value) || shown.value.brand)

  async function fetchShown(): Promise<Shown> {
    const cityId = useCity().currentCity().code
    const isOver = session.watchEnd()
    const line = tapped.value
    const brands = line ? shown.value.brands : await getShopCartNumByBrandModule({ cityId, brands: BRANDS })
    const brand = line || [...preferred(), ...brands].find(one => one && brands.includes(one)) || 'blue'
    const entries = await getBrandShopCartDataByCityId({ brand, cityId })
    const skus = entries.length ? await fetchSkusOf(entries).catch(ignoreApiError) : []
    return isOver() ? NOTHING : { brands, brand, entries, skus }
  }

  function show(line?: StoreType) {
    tapped.value = line
    return content.reload()
  }

  whenever(
    () => content.data,
    ({ entries }) => cart.setCheckList(idsOf(entries.filter(({ status }) => status !== 'valid')), false),
  )

  const valid = computed(() => shown.value.entries.filter(({ status }) => status === 'valid'))
  const checked = computed(() => valid.value.filter(({ shopCartId }) => cart.checkedIds.includes(shopCartId)))

  return { content, brand, shown, show, valid, checked }
}
