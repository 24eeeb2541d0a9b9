import { defineStore } from 'pinia'
import { latest } from '@/core/latest'
import { useAuth } from '../login/store'
import type { HomeOrder } from '../order/records'
import { useUser } from '../user/store'
import {
  getCommonTipConfigApi,
  getHomeArticleApi,
  getHomeBannerApi,
  getHomeBrandRecommendApi,
  getHomeHotProductsApi,
  getSystemThemeConfigApi,
} from './api'
import {
  arrangeObjects,
  type Article,
  type Banner,
  type BrandSection,
  type HotProduct,
  type OrderTips,
  toBanners,
  toBrandSections,
} from './records'

let contentRequests = 0
const fetchArticles = latest(async (cityId: string) => (await getHomeArticleApi(cityId)) ?? [])
const fetchHotProducts = latest(async (cityId: string) => (await getHomeHotProductsApi(cityId)) ?? [])
const fetchOrderInUse = latest(async () => {
  if (!useUser().isLoggedIn) return null
  // imported late, since visitors have no orders
  const { getIndexOrderApi } = await import('../order/api')
  return getIndexOrderApi()
})

export const useHome = defineStore('home', {
  state: () => ({
    homeTopBanner: [] as Banner[],
    homeHotArticle: [] as Article[],
    homeHotProducts: [] as HotProduct[],
    guessYouLikeProList: [] as HotProduct[],
    homeBrandData: [] as BrandSection[],
    /** The customer's current order. */
    homeUseOrderInfo: null as HomeOrder | null,
    /** The time left to pay that its card last showed, for scripts that read the saved state. */
    indexOrderPayTime: '00:00',
    orderTipsConfig: {} as OrderTips,
    /** Whether the festival skin is on. */
    showThemeSkin: false,
    isThemeGray: false,
  }),
  snapshot: {
    restore: [
      'homeTopBanner',
      'homeHotArticle',
      'homeHotProducts',
      'guessYouLikeProList',
      'homeBrandData',
      'homeUseOrderInfo',
      'indexOrderPayTime',
      'orderTipsConfig',
    ],
  },
  userFields: ['homeUseOrderInfo'],

  getters: {
    hasContent: ({ homeTopBanner, homeHotArticle, homeHotProducts, homeBrandData }) =>
      [homeTopBanner, homeHotArticle, homeHotProducts, homeBrandData].some(({ length }) => length > 0),
  },

  actions: {
    /**
     * Loads the banners and the brand lines. Each is shown when it arrives. After a failure, a section keeps
     * its content, unless it belongs to another city. Rejects if any section failed.
     */
    async getHomeData(cityId: string, isNewCity = false) {
      const request = ++contentRequests
      const show = async <T>(reply: Promise<T>, put: (value?: T) => void) => {
        try {
          const value = await reply
          if (request === contentRequests) put(value)
        } catch (failure) {
          if (request === contentRequests && isNewCity) put()
          throw failure
        }
      }
      const userPlatformUnionId = useAuth().userAuthInfo.unionId || '0'
      const banners = getHomeBannerApi({ cityId, userPlatformUnionId })
      const sections = Promise.all([banners.catch(() => ({})), getHomeBrandRecommendApi(cityId)])
      const parts = await Promise.allSettled([
        show(banners, groups => (this.homeTopBanner = toBanners(groups?.index))),
        show(sections, replies => (this.homeBrandData = replies ? toBrandSections(...replies) : [])),
      ])
      const failed = parts.find(part => part.status === 'rejected')
      if (failed) throw failed.reason
    },
    async getHomeArticles(cityId: string, isNewCity = false) {
      const articles = await fetchArticles(cityId).catch(failure => {
        if (isNewCity) this.homeHotArticle = []
        throw failure
      })
      if (articles) this.homeHotArticle = articles
    },
    async getHomeHotProducts(cityId: string, isNewCity = false) {
      const products = await fetchHotProducts(cityId).catch(failure => {
        if (isNewCity) this.showHotProducts([])
        throw failure
      })
      if (products) this.showHotProducts(products)
    },
    showHotProducts(products: HotProduct[]) {
      this.homeHotProducts = arrangeObjects(products).flat()
      this.guessYouLikeProList = arrangeObjects([...products].reverse()).flat()
    },
    async getHomeUseOrderInfo() {
      const order = await fetchOrderInUse()
      if (order !== undefined) this.homeUseOrderInfo = order
    },
    async getSystemThemeConfig() {
      const { theme, isGray } = await getSystemThemeConfigApi()
      this.showThemeSkin = theme !== 'normal'
      this.isThemeGray = !!isGray
    },
    async getOrderTipConfig() {
      this.orderTipsConfig = (await getCommonTipConfigApi()) ?? {}
    },
  },
})
