import type { SaleState } from '../blocks/useSaleItem'
import { brandName, sensorsProdPackagePageView } from '@/studio/product/events'

interface Viewed {
  id: string | string[]
  kind: '套餐' | '子套餐'
  name?: string
  price?: number
  brand: string
  cityId: string
  storeId?: number
  state: SaleState
}

/** Tracks the visit to a package, and whether it is sold here. */
export const trackView = ({ id, kind, name = '', price, brand, cityId, storeId, state }: Viewed) =>
  sensorsProdPackagePageView({
    spu_id: id,
    spu_type: kind,
    spu_name: name,
    present_price: price,
    brand_name: brandName(brand),
    store_id: String(storeId ?? ''),
    is_store: !!storeId,
    store_city: cityId,
    reservation_store_city: cityId,
    is_spu_offline: Number(state === 'off'),
    is_spu_city_not_sale: Number(state === 'noCity'),
    is_spu_store_not_sale: Number(state === 'noStore'),
  })
