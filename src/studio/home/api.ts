import { listOf, orEmpty } from '@/core/replies'
import { get, read } from '@/core/request'
import { CHANNEL } from '@/core/host'
import {
  type Article,
  type BannerReply,
  type ConfiguredCover,
  handlePopConfig,
  type HotProduct,
  type OrderTips,
  type RecommendReply,
  type ResourceReply,
} from './records'

export const getHomeBannerApi = (params: { cityId: string; userPlatformUnionId: string }) =>
  read<Record<string, BannerReply[] | undefined> | undefined>('/bsc-guide/banner/getBannerListGroupByType', {
    ...params,
    pageId: 'pagesindexindex',
  }).then(groups => groups ?? {})
export const getHomeArticleApi = (cityId: string) =>
  get<Article[] | undefined>('/appointment_platform/index/index/article', { cityId, channel: CHANNEL })
export const getHomeBrandRecommendApi = (cityId: string) =>
  get<RecommendReply[] | undefined>('/appointment_platform/product/product/get_brand_recommend', {
    cityId,
  }).then(orEmpty)
export const getHomeHotProductsApi = (cityId: string) =>
  get<HotProduct[] | undefined>('/project_guide_domain/recommend/recommend/hot_products', { cityId })
export const getRecommendProdApi = (params: { cityId: string; configType: string }) =>
  get<{ data?: ConfiguredCover[] } | undefined>(
    '/appointment_platform/product/product/get_config_city_list',
    params,
  )

interface ResourceQuery {
  productIds?: number[]
  packageIds?: number[]
  cityId?: string
}
/** @unused */
export const getFloatWindowsApi = (params: ResourceQuery) =>
  read<ResourceReply[] | undefined>('/project_guide_domain/resource/resource/list', {
    ...params,
    type: 'home_float_windows',
  }).then(resources => listOf(resources, handlePopConfig))
export const getResourceConfigListApi = (params: ResourceQuery & { type: string }) =>
  read<ResourceReply[] | undefined>('/project_guide_domain/resource/resource/list', params)

export const getSystemThemeConfigApi = () =>
  get<{ theme?: string; isGray?: boolean }>('/appointment_platform/common/config/style')
export const getCommonTipConfigApi = () => read<OrderTips | undefined>('/bsc-support/config/getCommonConfigs')
