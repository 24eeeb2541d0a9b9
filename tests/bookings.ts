/*
 * Builds a reservation order from the chain's own stores, products, schedule and prices, so the
 * result agrees with what the test back end knows. The store and time come first, because the
 * price is looked up for that time and then passed on to both the product line and the nodes.
 */
import type { Chain } from '../backend/data'
import { priceOfDay, skuBy } from '../backend/data/priceNumbers'
import { variantBy } from '../backend/data/products'
import { freeTimes } from '../backend/data/schedule'
import { nextWeekday } from '../backend/data/times'
import { priceNodes } from '../src/studio/price/price'
import type { ReserveOrder } from '../src/studio/reservation/records'

/** A booking of one product on a Saturday, as the time pages save it. */
export function bookingOf(
  chain: Chain,
  skuId: number,
  { storeId = 101, time = '', shopCartId = 0 } = {},
): ReserveOrder {
  const store = chain.stores.find(store => store.storeId === storeId)!
  const day = nextWeekday(6, 2)
  // An empty time falls back to the day's first free slot; a time given by the caller is used as
  // it stands, without a look at the schedule.
  const reserveTime = time || `${day} ${freeTimes(chain, store, day)[0]}`
  const sku = skuBy(chain.products, skuId)!
  const { product, fullName } = variantBy(chain.products, skuId)
  // Needs the final reserveTime. The row may be missing, and the nodes are then built without a
  // starting value.
  const { priceNo, row } = priceOfDay(skuId, sku.prices, reserveTime)
  return {
    id: `${skuId}-${storeId}`,
    orderNum: '',
    cityId: String(store.storeCityId),
    storeId,
    storeType: store.storeType,
    storeList: [{ storeId, name: store.storeName, type: store.storeType, priceAreaId: 1 }],
    reserveTime,
    isSelected: true,
    nodes: priceNodes([sku], row?.from),
    products: [
      {
        productId: skuId,
        categoryId: product.spuId,
        categoryName: fullName,
        img: sku.material?.selected?.value,
        num: 1,
        peopleNum: sku.minPeopleNum ?? 1,
        services: [],
        shopCartId: shopCartId || `line-${skuId}`,
        skuAdjustPriceNo: priceNo,
      },
    ],
  }
}
