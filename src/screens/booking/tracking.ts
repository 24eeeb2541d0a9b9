import { sensors } from '@/core/analytics'
import type { ReserveOrder } from '@/studio/reservation/records'

/** The pages' names in analytics. */
export const LIST_PAGE = '预约拍摄-多门店'
export const STORE_PAGE = '预约拍摄-单门店'
const STEP_PAGE = '预约拍摄'

type Properties = Record<string, unknown>

export const trackOn = (page_name: string) => (event: string, properties: Properties) =>
  sensors.track(event, { page_name, ...properties })

const skuIdsOf = ({ products }: ReserveOrder) => products.map(({ productId }) => String(productId))

export function trackTimeSelect(booking: ReserveOrder, more: Properties) {
  sensors.track('reservationTimeSelect', {
    store_id: booking.storeId,
    store_city: booking.cityId,
    reserve_time: booking.reserveTime,
    supply_brand_name: booking.storeType,
    sku_ids: skuIdsOf(booking),
    package_ids: booking.products.flatMap(({ subPackageId }) => (subPackageId ? String(subPackageId) : [])),
    service_ids: booking.products.flatMap(({ services }) =>
      services.map(({ serviceId }) => String(serviceId)),
    ),
    ...more,
  })
}

/** Recommendation properties for the events of a store's own page and the step-by-step page. */
export function recommendationOf({ products }: ReserveOrder) {
  const { productId = '', productName = '' } = products.find(product => product.isRecommendProduct) ?? {}
  return { supply_category_id: productId, supply_category_name: productName, supply_category_type: '产品' }
}

export const trackOccupancy = (booking: ReserveOrder, more: Properties) =>
  trackOn(STEP_PAGE)('occupy_show_result', {
    sku_ids: skuIdsOf(booking),
    sku_names: booking.products.map(({ categoryName }) => categoryName),
    ...more,
  })

/** The step-by-step page sends each event once per product. */
export function trackPerProduct({ products }: ReserveOrder, event: string, properties: Properties) {
  for (const { productId, productName = '' } of products)
    trackOn(STEP_PAGE)(event, { sku_id: String(productId), sku_name: productName, ...properties })
}
