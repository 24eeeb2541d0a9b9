import { ApiError, ignoreApiError } from '@/core/apiError'
import { TOO_MANY_PRODUCTS } from '@/core/failureCodes'
import { appRouter } from '@/core/navigation/appRouter'
import { presenceInSheet } from '@/core/navigation/presenceInSheet'
import { preloadRoute } from '@/core/navigation/screens'
import { confirm, toast } from '@/core/notices'
import { settings } from '@/core/settings'
import { callHotline } from '../faq/hotline'
import { useDiscountRules } from '../discount/store'
import type { PriceAdjustMap } from '../price/adjustments'
import { priceNodes } from '../price/price'
import { type PackageRule, serviceKey } from '../price/records'
import type { Sku } from '../sku/records'
import { chosenSkus } from '../sku/chosen'
import { checkReservationApi, type ReservationCheck } from './api'
import { type ReservedSelection, toReserveProducts } from './bookings'
import { fitsAhead } from './checkAhead'
import { newReserveOrder } from './records'
import { useReservation } from './store'

/** More products per visit need the hotline. */
export const MOST_PRODUCTS = 3

/** Asks the back end and shows its refusal. Also false when the customer has left the page or its sheet. */
export async function canReserve(check: ReservationCheck) {
  const isHere = presenceInSheet()
  // load the next page's code meanwhile
  preloadRoute('reserveTime')
  try {
    const fits = (await fitsAhead(check)) || (isHere() && (await checkReservationApi(check)))
    return !!fits && isHere()
  } catch (failure) {
    ignoreApiError(failure)
    if (!isHere() || !(failure instanceof ApiError)) return false
    if (failure.code === TOO_MANY_PRODUCTS) void offerHotline()
    else if (!failure.shown) toast(failure.message, { duration: 1500 })
    return false
  }
}

export async function offerHotline() {
  const content = `哎呀，拍摄产品太多了，感谢对青禾映的喜爱，请联系小青禾为您进行拍摄哦，小青禾热线：${settings.hotline}`
  if (await confirm({ content, confirmText: '拨号' })) callHotline()
}

interface Choice extends ReservationCheck {
  /** One record per confirmation of the option sheet. */
  skuDataList: ReservedSelection[]
  /** For packages, whose products are shot together. */
  packageRules?: PackageRule[]
  /** Sends the analytics event. It must be sent before the next page opens, which would get it otherwise. */
  track?: () => void
}

/** Begins a booking and opens the page for store and time. */
export async function reserve({ skuDataList, packageRules, track, ...check }: Choice) {
  const { brand, cityId, storeId, skus } = check
  const isHere = presenceInSheet()
  if (!packageRules && !storeId && skus.length > MOST_PRODUCTS) return void offerHotline()
  if (!(await canReserve(check))) return

  // the store's discounts are missing when a link opened the product
  const discounts = useDiscountRules()
  if (storeId && !discounts.getDiscountRule(storeId).length) await discounts.getProdDiscountRule(storeId)
  if (!storeId) await discounts.needCityRules()
  if (!isHere()) return

  const records = skuDataList.flatMap(({ selection }) => chosenSkus(selection))
  useReservation().begin({
    reserveOrderList: [
      newReserveOrder({
        cityId,
        storeId,
        storeType: brand,
        products: skuDataList.flatMap(toReserveProducts),
      }),
    ],
    reserveNodeMap: priceNodes(records),
    priceAdjustMap: priceRows(records),
    reservePackageRules: packageRules ?? [],
    discountRules: discounts.getDiscountRule(storeId),
    discountStoreId: storeId,
  })

  track?.()
  if (storeId) void appRouter.push('storeReserveTime', { brand, storeId })
  else openTimePage(brand, packageRules ? 1 : skus.length)
}

/** With several products, the customer may choose several times. */
export const openTimePage = (brand: ReservationCheck['brand'], products: number) =>
  void appRouter.push(products > 1 ? 'multiReserveTime' : 'reserveTime', { brand })

/** Price rows by SKU or service, and by kind of day. */
export const priceRows = (skus: Pick<Sku, 'skuId' | 'prices' | 'services'>[]): PriceAdjustMap => {
  const bySource = (prices: Sku['prices']) => Object.fromEntries(prices.map(price => [price.from, price]))
  return Object.fromEntries(
    skus.flatMap(({ skuId, prices, services }) => [
      [skuId, bySource(prices)],
      ...services.flatMap(({ serviceId, prices }) =>
        [serviceId, serviceKey(skuId, serviceId)].map(key => [key, bySource(prices)]),
      ),
    ]),
  )
}
