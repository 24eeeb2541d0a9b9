import { keyBy } from 'es-toolkit'
import { defineStore } from 'pinia'
import { gotNoReply, ignoreApiError } from '@/core/apiError'
import { whenReconnected } from '@/core/network'
import { silently } from '@/core/request'
import { storage } from '@/core/storage'
import { now } from '@/core/time'
import type { StoreType } from '../brands/records'
import { useCity } from '../city/store'
import type { BuyerPost } from './records'
import {
  fetchPackageByNodeAndStoreApi,
  fetchPackageByNodeApi,
  fetchPackageInfoByCityApi,
  fetchPackageInfoByStoreApi,
  handleNodeMapOneNode,
  type Package,
  type Product,
  type SubPackage,
} from '../olderCatalogue'
import { useUser } from '../user/store'
import {
  addHistorySearchTermsApi,
  deleteAllHistorySearchTermsApi,
  deleteHistorySearchTermsApi,
  fetchNodeDetailApi,
  fetchNodeDetailByStoreApi,
  fetchNodeListApi,
  fetchProdDetailApi,
  getCatalogueListApi,
  getHistorySearchTermsApi,
  getProductDefaultWordApi,
  getProductHotWordsApi,
  getProductLayerImgApi,
  getProductRecommendForYouApi,
  getProductTagsApi,
} from './api'
import type { CatalogueEntry, ProductTag, RecommendedProduct, SearchWord } from './records'

/** Search history of visitors. The back end keeps that of customers. */
const VISITOR_HISTORY = 'prodSearchHistoryItem'
const HISTORY_LENGTH = 10

/** State that is reset when the city changes. */
const ofCity = () => ({
  /** Nodes of the older catalogue by id. */
  nodeMap: {} as Record<number, Product>,
  packageMap: {} as Record<number, Package>,
  subPackageMap: {} as Record<number, SubPackage>,
  /** Recommended packages by category id. */
  recommendPackageIdsMap: {} as Record<number, number[]>,
  /** The current brand line's catalogue, and those of all lines loaded so far. */
  productCatalogueList: [] as CatalogueEntry[],
  allProductCatalogueList: {} as Record<string, CatalogueEntry[] | undefined>,
  productHotWordsList: [] as SearchWord[],
  productSeachRecommondList: [] as RecommendedProduct[],
  productDefaultWord: '请输入',
})

interface Place {
  cityId?: string
  storeId?: number | string
  brand?: StoreType
}

export const useProducts = defineStore('product', {
  state: () => ({
    ...ofCity(),
    productTagList: [] as ProductTag[],
    /** Newest first. */
    productSearchHistoryList: [] as SearchWord[],

    /** Customers' photos for the page that shows them all. */
    buyerShowList: [] as BuyerPost[],
    /** For the page that explains why something cannot be booked online. */
    specialExplanation: { img: '', tipText: '' },
  }),
  snapshot: {
    restore: [
      'nodeMap',
      'packageMap',
      'subPackageMap',
      'productTagList',
      'productCatalogueList',
      'allProductCatalogueList',
      'recommendPackageIdsMap',
      'productHotWordsList',
      'productSeachRecommondList',
      'productDefaultWord',
      'productSearchHistoryList',
      // no call returns these by id, so a reload needs the saved state
      'buyerShowList',
      'specialExplanation',
    ],
  },
  userFields: ['productSearchHistoryList'],

  getters: {
    getNodeById: state => (id: number | string) => state.nodeMap[Number(id)] as Product | undefined,
    /** @unused */
    getPackageById: state => (id: number | string) => state.packageMap[Number(id)] as Package | undefined,
    /** @unused */
    getSubPackageById: state => (id: number | string) =>
      state.subPackageMap[Number(id)] as SubPackage | undefined,
    /** @unused */
    getPackageProdInfo: state => (productId: number, subPackageId: number) =>
      state.subPackageMap[subPackageId]?.categoryList
        .flatMap(({ children }) => children)
        .find(({ id }) => id === productId),
    getRecommendPackageByNodeId: state => (id: number | string) =>
      state.recommendPackageIdsMap[Number(id)]?.map(packageId => state.subPackageMap[packageId]),
  },

  actions: {
    clearCity() {
      this.$patch(state => Object.assign(state, ofCity()))
    },

    keepNodes(...nodes: (Product | undefined)[]) {
      for (const node of nodes) Object.assign(this.nodeMap, handleNodeMapOneNode(node).productMap)
    },

    /** Results for a single store are not cached. */
    async fetchNodeDetail({ nodeId, storeId, cityId, brand }: Place & { nodeId: number | string }) {
      if (storeId) return fetchNodeDetailByStoreApi(nodeId, storeId)
      const isSameCity = rememberCity()
      const node = await fetchNodeDetailApi(nodeId, cityOr(cityId), brand)
      if (isSameCity()) this.keepNodes(node)
      return node
    },
    async fetchProdDetail({ storeId, productId }: { storeId: number; productId: number }) {
      if (!storeId) throw new Error('缺少门店id')
      const isSameCity = rememberCity()
      const product = await fetchProdDetailApi(storeId, productId)
      if (isSameCity()) this.keepNodes(product)
      return product
    },
    async fetchNodeListDetail({ categoryIds, cityId }: { categoryIds: number[]; cityId?: string }) {
      const isSameCity = rememberCity()
      const nodes = await fetchNodeListApi(categoryIds, cityOr(cityId))
      if (isSameCity()) this.keepNodes(...nodes)
    },
    async fetchRecommendPackage({ nodeId, storeId, cityId, brand }: Place & { nodeId: number }) {
      if (storeId) return fetchPackageByNodeAndStoreApi(storeId, [nodeId])
      const isSameCity = rememberCity()
      const packages = await fetchPackageByNodeApi(cityOr(cityId), brand, [nodeId])
      if (!isSameCity()) return packages
      Object.assign(
        this.subPackageMap,
        keyBy(packages, ({ id }) => id),
      )
      this.recommendPackageIdsMap[nodeId] = packages.map(({ id }) => id)
      return packages
    },
    /** @unused */
    async fetchPackageDetail({ packageId, storeId, cityId, brand }: Place & { packageId: number }) {
      if (!packageId) throw new Error('缺少套餐id')
      if (storeId) return fetchPackageInfoByStoreApi(storeId, packageId)
      const isSameCity = rememberCity()
      const found = await fetchPackageInfoByCityApi(cityOr(cityId), packageId, brand)
      if (!isSameCity()) return found
      for (const subPackage of found.subPackages) this.subPackageMap[subPackage.id] = subPackage
      this.packageMap[packageId] = found
      return found
    },
    /** @unused */
    async getProdListTag({ cityId }: { cityId: string }) {
      this.productTagList = await getProductTagsApi({ cityId })
    },
    /**
     * Loads a brand line's catalogue once. `init` clears the cache of all lines.
     * @unused
     */
    async getCatalogueList({ init, ...place }: { brand: string; cityId: string; init?: boolean }) {
      if (init) this.allProductCatalogueList = {}
      const isSameCity = rememberCity()
      const list =
        this.allProductCatalogueList[place.brand] ?? (await getCatalogueListApi(place).catch(ignoreApiError))
      if (!isSameCity()) return
      // undefined after a failure, so that the next visit loads it again
      this.allProductCatalogueList[place.brand] = list
      this.productCatalogueList = list ?? []
    },
    /** The picture that opens with a product's page; empty when there is none. */
    async getProdPopupConfig(id: number | string, type = 'product_detail') {
      const layer = await getProductLayerImgApi({ id, type })
      return layer ? layer.imgHost + layer.imgPath : ''
    },

    /** Loads what the search page shows before a search. After a failure, it shows none of it. */
    async getProductSearchData(): Promise<void> {
      const isSameCity = rememberCity()
      const replies = await Promise.all([
        getProductHotWordsApi(),
        getProductDefaultWordApi(),
        getProductRecommendForYouApi(),
      ]).catch(failure => {
        ignoreApiError(failure)
        if (gotNoReply(failure)) whenReconnected(() => void silently(this.getProductSearchData))
      })
      if (!isSameCity()) return this.getProductSearchData()
      const [words = [], defaultWord, recommended] = replies ?? []
      this.productHotWordsList = words
      this.productDefaultWord = defaultWord?.defaultWord || '请输入'
      this.productSeachRecommondList = recommended?.recommendList ?? []
    },

    async getSearchHistory() {
      const words = useUser().isLoggedIn
        ? await getHistorySearchTermsApi()
        : (storage.get<SearchWord[]>(VISITOR_HISTORY) ?? [])
      this.productSearchHistoryList = words.slice(0, HISTORY_LENGTH)
    },
    async addSearchWord(content: string) {
      if (useUser().isLoggedIn) {
        await addHistorySearchTermsApi(content)
        return this.getSearchHistory()
      }
      // a quick search comes before the page has loaded the earlier words
      await this.getSearchHistory()
      const others = this.productSearchHistoryList.filter(word => word.content !== content)
      this.keepHistory([{ searchTermId: now(), content, showClose: false }, ...others])
    },
    async deleteSearchWord(id: SearchWord['searchTermId']) {
      if (useUser().isLoggedIn) await deleteHistorySearchTermsApi(id)
      this.keepHistory(this.productSearchHistoryList.filter(word => word.searchTermId !== id))
    },
    async clearSearchHistory() {
      if (useUser().isLoggedIn) await deleteAllHistorySearchTermsApi()
      this.keepHistory([])
    },
    keepHistory(words: SearchWord[]) {
      this.productSearchHistoryList = words.slice(0, HISTORY_LENGTH)
      // the history of customers stays at the back end
      if (!useUser().isLoggedIn) storage.set(VISITOR_HISTORY, this.productSearchHistoryList)
    },
  },
})

/** Returns a function that tells whether the city is still the same. */
function rememberCity() {
  const { code } = useCity().currentCity()
  return () => useCity().currentCity().code === code
}

function cityOr(cityId?: string) {
  const code = cityId || useCity().currentCity().code
  if (!code) throw new Error('缺少城市id')
  return code
}
