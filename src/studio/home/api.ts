import { get, read } from '@/core/request'
import { CHANNEL } from '@/core/host'
import {
  type Article,
  type BannerReply,
  handleFloatPopConfig,
  handlePopConfig,
  type HotProduct,
  type OrderTips,
  type PopupReply,
  type RecommendReply,
  type ResourceReply,
} from './records'

export const getHomeBannerApi = (params: { cityId: string; userPlatformUnionId: string }) =>
  read<Record<string, BannerReply[]>>('/bsc-guide/banner/getBannerListGroupByType', {
    ...params,
    pageId: 'pagesindexindex',
  })
export const getHomeArticleApi = (cityId: string) =>
  get<Article[] | null>('/appointment_platform/index/index/article', { cityId, channel: CHANNEL })
export const getHomeBrandRecommendApi = (cityId: string) =>
  get<RecommendReply[]>('/appointment_platform/product/product/get_brand_recommend', { cityId })
export const getHomeHotProductsApi = (cityId: string) =>
  get<HotProduct[] | null>('/project_guide_domain/recommend/recommend/hot_products', { cityId })
export const getRecommendProdApi = (params: { cityId: string; configType: string }) =>
  get<{ data: unknown[] }>('/appointment_platform/product/product/get_config_city_list', params)

interface ResourceQuery {
  productIds?: number[]
  packageIds?: number[]
  cityId?: string
}
/** Floating windows of the home page. */
export const getFloatWindowsApi = (params: ResourceQuery) =>
  read<ResourceReply[]>('/project_guide_domain/resource/resource/list', {
    ...params,
    type: 'home_float_windows',
  }).then(resources => resources.map(handlePopConfig))
export const getResourceConfigListApi = (params: ResourceQuery & { type: string }) =>
  read<ResourceReply[]>('/project_guide_domain/resource/resource/list', params)
export const getPopupConfigApi = (type: string) =>
  get<PopupReply[]>('/project_guide_domain/popup/popup/list', { type }).then(popups =>
    popups.map(handleFloatPopConfig),
  )

export const getSystemThemeConfigApi = () =>
  get<{ theme?: string; isGray?: boolean }>('/appointment_platform/common/config/style')
export const getCommonTipConfigApi = () => read<OrderTips>('/bsc-support/config/getCommonConfigs')
