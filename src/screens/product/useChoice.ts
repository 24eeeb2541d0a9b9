import { ref, watch } from 'vue'
import { appRouter } from '@/core/navigation/appRouter'
import { presence } from '@/core/navigation/presence'
import { toast, withLoading } from '@/core/notices'
import { useExclusive } from '@/core/useExclusive'
import { appLine } from '@/studio/brands/records'
import { useCart } from '@/studio/cart/store'
import { ensureLogin } from '@/studio/login/login'
import { usePackagePicks } from '@/studio/package/store'
import {
  sensorsAddCartSuccess,
  sensorsAddShopCart,
  sensorsClickReview,
  sensorsClickShopCart,
  sensorsClickSkuSelect,
} from '@/studio/product/events'
import { checkAhead } from '@/studio/reservation/checkAhead'
import { reserve } from '@/studio/reservation/reserve'
import type { ConfirmedChoice } from '@/studio/sku/pricing'
import type { readOptions } from './options'
import type { useProduct } from './useProduct'

export type Action = 'selectProduct' | 'addCart' | 'review'

/** Handles the buttons of a product's page: through the option sheet to the cart, a booking or a package. */
export function useChoice(options: ReturnType<typeof readOptions>, detail: ReturnType<typeof useProduct>) {
  const { spuId, brand, storeId, slot, opens } = options
  const { product, selector, cityId, sheetOpen, chosen } = detail
  const name = () => product.value?.name ?? ''

  const byDefault = storeId ? 'review' : 'addCart'
  let action: Action = byDefault
  watch(selector, now => (sheetOpen.value ||= !!now && opens))

  /** `wanted` is undefined when the customer has tapped on the selection instead of a button. */
  async function choose(wanted?: Action) {
    if (!(await ensureLogin())) return
    track(wanted)
    action = wanted ?? byDefault
    if (!selector.value) await withLoading('加载中', detail.ensureSelector)
    sheetOpen.value = !!selector.value
  }

  function track(wanted?: Action) {
    if (!wanted) return sensorsClickSkuSelect()
    if (wanted !== 'addCart')
      return sensorsClickShopCart({ spu_type: '所在页面产品', content_id: String(spuId) })
    sensorsAddShopCart({
      spu_type: '产品',
      spu_id: String(spuId),
      spu_name: name(),
      brand_name: appLine(brand)?.cartLabel,
    })
  }

  // a second tap would go back twice
  let isLeaving = false

  const { run: confirm } = useExclusive(async (choice: ConfirmedChoice) => {
    if (isLeaving) return
    if (slot) {
      isLeaving = true
      usePackagePicks().fill(slot, choice)
      appRouter.back()
    } else if (action === 'addCart') await addToCart(choice)
    else await book(choice)
  })

  async function addToCart({ skus }: ConfirmedChoice) {
    const isHere = presence()
    const place = { brand, cityId: cityId.value }
    if (!(await withLoading('加购中', () => useCart().addShopCart({ ...place, skus })))) return
    sheetOpen.value = false
    if (isHere()) toast('加购成功')
    chosen.value = skus.map(({ selectorName }) => selectorName.join('-')).join('、')
    sensorsAddCartSuccess({
      from: 'product',
      brand,
      spuId,
      name: name(),
      skuIdList: skus.map(({ spuId }) => spuId),
      skuName: skus.map(({ selectorName }) => selectorName[0]),
      peopleNum: skus.map(({ totalShootNum }) => totalShootNum),
    })
  }

  const toCheck = ({ skus }: ConfirmedChoice) => ({ brand, cityId: cityId.value, storeId, skus })
  function askAhead(choice: ConfirmedChoice) {
    if (!slot && action !== 'addCart') checkAhead(toCheck(choice))
  }

  /** Keeps the sheet open, since the customer may return to change something. */
  async function book(choice: ConfirmedChoice) {
    const skuDataList = [{ selection: choice.selection }]
    const track = () => sensorsClickReview({ spuId, name: name(), brand })
    await withLoading('', () => reserve({ ...toCheck(choice), skuDataList, track }))
  }

  const cartOpen = ref<boolean>()
  async function openCart() {
    if (!(await ensureLogin())) return
    sensorsClickShopCart({ spu_type: '所在页面产品', content_id: String(spuId) })
    cartOpen.value = true
  }

  return { choose, askAhead, confirm, cartOpen, openCart }
}
