import { defineStore } from 'pinia'
import { ApiError } from '@/core/apiError'
import { CITY_STORE_TYPES, type StoreType } from '../brands/records'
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

/** The lines whose stores are offered in groups; the children's stores stand in the full list only. */
const BOOKABLE_TYPES: StoreType[] = ['blue', 'gold', 'family', 'dorve']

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

async function loadStores({ cityCode, storeType }: CityStores) {
  if (!cityCode) throw new ApiError('获取门店数据失败：缺少城市参数')
  const stores = await fetchStoresByCityCode({
    cityIds: [cityCode],
    storeType: storeType ? [storeType] : CITY_STORE_TYPES,
  })
  const [lng, lat] = useCity().location.split(',')
  return sortStoreByDistance(lat, lng, stores).sort((a, b) => b.sort - a.sort)
}

export const useStores = defineStore('store', {
  state: () => ({
    /** The stores of the city in use. */
    stores: [] as Store[],
    storesTab: [] as StoreTypeTab[],
    checkStoreConfig: emptyConfig(),
  }),
  snapshot: { restore: ['stores', 'storesTab', 'checkStoreConfig'] },

  getters: {
    storesByType: state => (type: StoreType) =>
      BOOKABLE_TYPES.includes(type) ? state.stores.filter(store => store.type === type) : [],
    hasBlueStore: state => state.stores.some(store => store.blue),
    hasGoldStore: state => state.stores.some(store => store.gold),
  },

  actions: {
    getStoresByCityCode: loadStores,

    async getCurrentCityStores(params: CityStores) {
      const stores = await loadStores(params)
      // the customer may have chosen another city meanwhile
      if (useCity().currentCity().code === params.cityCode) this.stores = stores
    },

    /** A store of the city in use is at hand, any other one is asked for. */
    async storeBy(id: number) {
      return this.stores.find(store => store.id === id) ?? (await fetchStoreInfoApi({ storeId: id }))
    },

    async getStoreTypes() {
      this.storesTab = await getStoreTypesApi()
    },

    /** Prepares the store picker for a booking. Without stores of its own it offers those of the city. */
    setCheckStoreConfig({
      allStores,
      tempStores = [],
      recommendList,
      selectedStoreId,
      showTimeNodeInfo,
      ...config
    }: CheckStoreOptions) {
      if (!allStores) {
        const types: StoreType[] = config.storeType ? [config.storeType] : ['blue', 'gold']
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
