import { defineStore } from 'pinia'
import { ApiError } from '@/core/apiError'
import { APP_LINES, CITY_STORE_TYPES, type StoreType } from '../brands/records'
import { useCity } from '../city/store'
import { useUser } from '../user/store'
import { fetchStoreInfoApi, fetchStoresByCityCode, getStoreTypesApi } from './api'
import {
  type CheckStoreConfig,
  type ListedStore,
  type Recommendation,
  sortStoreByDistance,
  type Store,
  type StoreTypeTab,
  toPickableStores,
} from './records'

const emptyConfig = (): CheckStoreConfig => ({
  storeType: 'blue',
  storeList: [],
  isModify: false,
  isLookPhoto: false,
  timeNodeInfo: {},
  time: '',
  date: '',
})

type CheckStoreOptions = Partial<Omit<CheckStoreConfig, 'storeList' | 'selectedStore'>> & {
  allStores?: Store[]
  tempStores?: ListedStore[]
  recommendList?: Recommendation[]
  selectedStoreId?: number
  showTimeNodeInfo?: boolean
}

interface CityStores {
  cityCode: string
  storeType?: StoreType
}

/** The highest `sort` first; among equals, the nearest. */
function measured(stores: Store[]) {
  const [lng, lat] = useCity().location.split(',')
  return sortStoreByDistance(lat, lng, stores).sort((a, b) => b.sort - a.sort)
}

async function loadStores({ cityCode, storeType }: CityStores) {
  if (!cityCode) throw new ApiError('获取门店数据失败：缺少城市参数')
  const stores = await fetchStoresByCityCode({
    cityIds: [cityCode],
    storeType: storeType ? [storeType] : CITY_STORE_TYPES,
  })
  return measured(stores)
}

export const useStores = defineStore('store', {
  state: () => ({
    /** The stores of the current city. */
    stores: [] as Store[],
    storesTab: [] as StoreTypeTab[],
    checkStoreConfig: emptyConfig(),
  }),
  snapshot: { restore: ['stores', 'storesTab', 'checkStoreConfig'] },

  getters: {
    storesByType: state => (type: StoreType) => state.stores.filter(store => store.type === type),
    hasBlueStore: state => state.stores.some(store => store.blue),
    hasGoldStore: state => state.stores.some(store => store.gold),
  },

  actions: {
    getStoresByCityCode: loadStores,

    async getCurrentCityStores(params: CityStores) {
      const stores = await loadStores(params)
      // ignore the reply when the customer has changed the city
      if (useCity().currentCity().code === params.cityCode) this.stores = stores
    },

    /** Sets the stores of the current city, or their distances anew. */
    measure(stores?: Store[]) {
      this.stores = measured(stores ?? this.stores)
    },

    /** Loads the store if it is in another city. */
    async storeBy(id: number) {
      return this.stores.find(store => store.id === id) ?? (await fetchStoreInfoApi({ storeId: id }))
    },

    async getStoreTypes() {
      this.storesTab = await getStoreTypesApi()
    },

    /** Fills the store picker for a booking. Default: the stores of the city. */
    setCheckStoreConfig({
      allStores,
      tempStores = [],
      recommendList,
      selectedStoreId,
      showTimeNodeInfo,
      ...config
    }: CheckStoreOptions) {
      if (!allStores) {
        const types = config.storeType ? [config.storeType] : APP_LINES
        tempStores = allStores = types.flatMap(this.storesByType)
      }
      this.checkStoreConfig = {
        ...emptyConfig(),
        ...config,
        selectedStore: allStores.find(store => store.id === selectedStoreId),
        storeList: toPickableStores({
          allStores,
          tempStores,
          recommendList,
          showTimeNodeInfo,
          timeNodeInfo: config.timeNodeInfo,
          patronizedIds: useUser().base.consumeStoreList,
        }),
      }
    },

    clearCheckStoreConfig() {
      this.checkStoreConfig = emptyConfig()
    },
  },
})
