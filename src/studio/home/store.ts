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

let lastContent = 0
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
    /** Each part shows as soon as it is there: on a bad network, another one may stay silent. */
    async getHomeData(cityId: string) {
      const own = ++lastContent
      const show = async <T>(reply: Promise<T>, put: (value: T) => void) => {
        const value = await reply
        if (own === lastContent) put(value)
      }
      const userPlatformUnionId = useAuth().userAuthInfo.unionId || '0'
      const banners = getHomeBannerApi({ cityId, userPlatformUnionId })
      await Promise.all([
        show(banners, ({ index }) => (this.homeTopBanner = toBanners(index))),
        show(getHomeArticleApi(cityId), articles => (this.homeHotArticle = articles ?? [])),
        show(
          Promise.all([banners, getHomeBrandRecommendApi(cityId)]),
          parts => (this.homeBrandData = toBrandSections(...parts)),
        ),
      ])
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
