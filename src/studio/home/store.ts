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

const fetchContent = latest((cityId: string, userPlatformUnionId: string) =>
  Promise.all([
    getHomeBannerApi({ cityId, userPlatformUnionId }),
    getHomeArticleApi(cityId),
    getHomeBrandRecommendApi(cityId),
  ]),
)
const fetchHotProducts = latest(async (cityId: string) => (await getHomeHotProductsApi(cityId)) ?? [])
const fetchOrderInUse = latest(async () => {
  if (!useUser().isLoggedIn) return null
  // visitors do without the code for orders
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
    /** The order that the customer has to do with now. */
    homeUseOrderInfo: null as HomeOrder | null,
    orderTipsConfig: {} as OrderTips,
    /** The festival skin is on. */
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
      'orderTipsConfig',
    ],
  },
  userFields: ['homeUseOrderInfo'],

  actions: {
    async getHomeData(cityId: string) {
      const content = await fetchContent(cityId, useAuth().userAuthInfo.unionId || '0')
      if (!content) return
      const [banners, articles, recommended] = content
      this.homeTopBanner = toBanners(banners.index)
      this.homeHotArticle = articles ?? []
      this.homeBrandData = toBrandSections(banners, recommended)
    },
    async getHomeHotProducts(cityId: string) {
      const products = await fetchHotProducts(cityId)
      if (!products) return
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
