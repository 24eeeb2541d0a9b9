import { computed, ref, shallowRef } from 'vue'
import type { StoreType } from '../brands/records'
import { useCity } from '../city/store'
import type { Sku } from '../sku/records'
import { getBrandShopCartDataByCityId, getShopCartNumByBrandModule, getShopCartSkusApi } from './api'
import { CART_BRANDS, type CartEntry, idsOf } from './records'
import { useCart } from './store'

const BRANDS = CART_BRANDS.map(({ key }) => key)

/**
 * What the cart shows: the entries of one brand line at a time. Of those that the customer has checked, only
 * the ones that can be booked now count: price, coupons and booking all follow this one list.
 */
export function useCartEntries() {
  const cart = useCart()
  const cityId = () => useCity().currentCity().code

  /** The lines that have entries. */
  const brands = ref<StoreType[]>([])
  const brand = ref<StoreType>('blue')
  /** What is on the screen; a line that was tapped just now may still be on its way. */
  const shown = shallowRef({ brand: brand.value, entries: [] as CartEntry[], skus: [] as Sku[] })
  let run = 0

  /** Opens the first of the wanted lines that has entries. */
  async function load(...wanted: (StoreType | '' | undefined)[]) {
    const own = ++run
    const found = await getShopCartNumByBrandModule({ cityId: cityId(), brands: BRANDS })
    if (own !== run) return
    brands.value = found
    await show([...wanted, ...found].find(line => line && found.includes(line)) || 'blue')
  }

  /** Replies for a line that is no longer chosen are dropped. */
  async function show(line: StoreType) {
    const own = ++run
    brand.value = line
    try {
      const place = { brand: line, cityId: cityId() }
      const entries = await getBrandShopCartDataByCityId(place)
      const skuIds = entries.map(({ product }) => product.id!)
      const skus = skuIds.length ? await getShopCartSkusApi({ ...place, skuIds }) : []
      if (own !== run) return
      shown.value = { brand: line, entries, skus }
      const gone = entries.filter(({ status }) => status !== 'valid')
      cart.setCheckList(idsOf(gone), false)
    } catch (failure) {
      if (own === run) brand.value = shown.value.brand
      throw failure
    }
  }

  const valid = computed(() => shown.value.entries.filter(({ status }) => status === 'valid'))
  const checked = computed(() => valid.value.filter(({ shopCartId }) => cart.checkedIds.includes(shopCartId)))

  return { brands, brand, shown, load, show, valid, checked }
}
