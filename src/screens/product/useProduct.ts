import { until, whenever } from '@vueuse/core'
import { computed, ref } from 'vue'
import { afterDrawing } from '@/core/afterDrawing'
import { useLoad } from '@/core/useLoad'
import { appLine } from '@/studio/brands/records'
import { type SaleState, useSaleItem } from './blocks/useSaleItem'
import { fetchProductBaseDetailApi, fetchValidCity, type ProductPlace } from '@/studio/product/api'
import { fetchRecommendPackageApi } from '@/studio/package/api'
import { fetchProductSkuDetailApi } from '@/studio/sku/api'
import type { SkuSelector } from '@/studio/sku/records'
import { sensorsProdPackagePageView } from '@/studio/product/events'
import { cityIdsOf } from '@/studio/product/records'
import type { readOptions } from './options'

/** A product with its options and packages, for the current city. */
export function useProduct(link: ReturnType<typeof readOptions>) {
  const { spuId, brand, storeId, slot, defaultSkus, foundSku } = link
  const place = (cityId: string): ProductPlace => ({
    spuId,
    brand,
    cityId,
    storeId,
    packageId: slot?.packageId,
    subPackageId: slot?.subPackageId,
    subPackageGroupId: slot?.groupId,
  })

  // show the card's data before the rest of the page is rendered
  const drawn = afterDrawing()

  const { item, state, cityId, ...sale } = useSaleItem({
    brand,
    load: async cityId => {
      // they stand above the details, and would push them down if they came later
      if (!slot) void recommended.reload()
      const [product] = await Promise.all([fetchProductBaseDetailApi(place(cityId)), drawn])
      return product
    },
    validCities: () => fetchValidCity({ brand, spuId }).then(cityIdsOf),
    loaded: (state, isVisit) => void loadOptions(state, isVisit),
  })

  const sheetOpen = ref(false)
  /** Whether the customer is choosing, or has chosen, from the options of this city, which must not change then. */
  const isChoosing = () => (sheetOpen.value || !!chosen.value) && optionsCity === cityId.value

  async function loadOptions(state: SaleState, isVisit: boolean) {
    if (state === 'failed') return
    if (state === 'ok' && !isChoosing()) await fetchSelector()
    if (isVisit) trackView(state)
  }

  const options = useLoad(
    async () => {
      const record = await fetchProductSkuDetailApi({ ...place(cityId.value), defaultSkus })
      return preselect(record, foundSku)
    },
    { immediate: false },
  )
  const selector = computed(() => options.data)
  /** The selection as text. */
  const chosen = ref('')
  const choice = computed(() => chosen.value || item.value?.skuSelector?.name || '选择拍摄产品')

  if (defaultSkus || foundSku) whenever(selector, ({ name }) => (chosen.value = name))

  let optionsCity = ''
  function fetchSelector() {
    optionsCity = cityId.value
    options.data = undefined
    chosen.value = ''
    return options.reload()
  }

  /** Loads the options, or waits for them if they are already loading. */
  async function ensureSelector() {
    if (options.status === 'loading') await until(() => options.status).not.toBe('loading')
    else await fetchSelector()
  }

  const recommended = useLoad(() => fetchRecommendPackageApi({ spuId, brand, cityId: cityId.value }), {
    immediate: false,
  })
  const packages = computed(() => recommended.data ?? [])

  const trackView = (state: SaleState) =>
    sensorsProdPackagePageView({
      spu_id: String(spuId),
      spu_type: '产品',
      spu_name: item.value?.name,
      brand_name: appLine(brand)?.cartLabel,
      present_price: item.value?.minSalePrice,
      is_store: !!storeId,
      store_id: String(storeId ?? ''),
      store_city: Number(cityId.value),
      reservation_store_city: Number(cityId.value),
      is_spu_offline: Number(state === 'off'),
      is_spu_city_not_sale: Number(state === 'noCity'),
      is_spu_store_not_sale: Number(state === 'noStore'),
    })

  return {
    ...sale,
    state,
    cityId,
    product: item,
    selector,
    ensureSelector,
    sheetOpen,
    chosen,
    choice,
    packages,
  }
}

/** Selects this SKU in place of the default. The back end could only do it with the conditions of a full choice. */
function preselect(record: SkuSelector, id: number): SkuSelector {
  const sku = record.skus.find(({ skuId }) => skuId === id)
  if (!sku) return record
  return { ...record, name: sku.name, defaultSkus: [{ defaultSkuId: id, defaultConditions: [] }] }
}
