import { metresBetween, parsePlace } from '../../src/core/distance'
import { CITY_STORE_TYPES, LINES } from '../../src/studio/brands/records'
import type { CityReply, NearestStoreReply } from '../../src/studio/city/records'
import type { StoreReply, StoreTypeTab } from '../../src/studio/store/records'
import type { Chain } from '../data'
import { canShoot } from '../data/schedule'
import { type Replies, Refusal } from '../reply'

const STORE_TYPES: Omit<StoreTypeTab, 'name'>[] = [
  { storeType: '', storeName: '全部' },
  ...CITY_STORE_TYPES.map(storeType => ({ storeType, storeName: LINES[storeType].storeName })),
]

/** Cities, and the stores in them. */
export const city: Replies = {
  'POST /appointment_platform/store/store/get_cities': ({ chain, data }): CityReply[] =>
    chain.cities
      .map(city => {
        const stores = chain.stores.filter(store => store.storeCityId === city.cityId)
        return { ...city, storeType: [...new Set(stores.map(store => store.storeType))] }
      })
      .filter(({ storeType }) => storeType.some(line => data.storeType.includes(line))),

  'POST /appointment_platform/store/store/get_nearest_store': ({
    chain,
    data,
  }): NearestStoreReply | undefined => {
    const stores = chain.stores.filter(store => store.storeType === data.brand)
    const [nearest] = byDistance(stores, data.location.join(','))
    if (!nearest) return undefined
    const { store, metres } = nearest
    return { storeCityId: store.storeCityId, storeLocation: store.storeLocation, distance: metres / 1000 }
  },

  // The city of the nearest store.
  'GET /bsc-support/location/detail': ({ chain, data }) => {
    const [nearest] = byDistance(chain.stores, `${data.longitude},${data.latitude}`)
    const found = chain.cities.find(({ cityId }) => cityId === nearest?.store.storeCityId)
    if (!found) throw new Refusal('没有找到您所在的城市')
    return { id: found.cityId, name: found.name.replace('市', '') }
  },

  'POST /appointment_platform/store/store/get_store_list_by_city_id': ({ chain, data }): StoreReply[] =>
    chain.stores.filter(
      store =>
        data.cityIds.map(Number).includes(store.storeCityId) && data.storeType.includes(store.storeType),
    ),

  'GET /appointment_platform/store/store/get_store_info': ({ chain, data }) => storeBy(chain, data.storeId),

  'POST /appointment_platform/store/store/have_same_product_stores': ({ chain, data }): number[] =>
    data.storeIds.filter((id: number) =>
      data.productIds.every((productId: number) => canShoot(chain, storeBy(chain, id), productId)),
    ),

  'GET /appointment_platform/store/store/get_store_types': () => STORE_TYPES,
}

export function storeBy(chain: Chain, id: number | string) {
  const store = chain.stores.find(({ storeId }) => storeId === Number(id))
  if (!store) throw new Refusal('没有找到这家门店')
  return store
}

function byDistance(stores: Chain['stores'], location: string) {
  const here = parsePlace(location)
  if (!here) return []
  return stores
    .map(store => ({ store, metres: Math.round(metresBetween(here, parsePlace(store.storeLocation)!)) }))
    .sort((a, b) => a.metres - b.metres)
}
