import { defineStore } from 'pinia'
import { useCity } from '../city/store'
import { useAuth } from '../login/store'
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

export const useHome = defineStore('home', {
  state: () => ({
    homeTopBanner: [] as Banner[],
    homeHotArticle: [] as Article[],
    homeHotProducts: [] as HotProduct[],
    guessYouLikeProList: [] as HotProduct[],
    homeBrandData: [] as BrandSection[],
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
      'orderTipsConfig',
    ],
  },

  actions: {
    async getHomeData(cityId: string) {
      const userPlatformUnionId = useAuth().userAuthInfo.unionId || '0'
      const [banners, articles, recommended] = await Promise.all([
        getHomeBannerApi({ cityId, userPlatformUnionId }),
        getHomeArticleApi(cityId),
        getHomeBrandRecommendApi(cityId),
      ])
      this.homeTopBanner = toBanners(banners.index)
      this.homeHotArticle = articles ?? []
      this.homeBrandData = toBrandSections(banners, recommended)
    },
    async getHomeHotProducts(cityId: string) {
      if (useCity().locating) return
      const products = (await getHomeHotProductsApi(cityId)) ?? []
      this.homeHotProducts = arrangeObjects(products).flat()
      this.guessYouLikeProList = arrangeObjects([...products].reverse()).flat()
    },
    async getSystemThemeConfig() {
      const { theme, isGray } = await getSystemThemeConfigApi()
      this.showThemeSkin = theme !== 'normal'
      this.isThemeGray = !!isGray
    },
    async getOrderTipConfig() {
      this.orderTipsConfig = await getCommonTipConfigApi()
    },
  },
})
