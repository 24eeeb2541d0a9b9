import { CHANNEL } from '@/core/host'
import { listOf, orEmpty, type Paging, type Rows, toPage } from '@/core/replies'
import { get } from '@/core/request'
import { shell } from '@/core/shell/bridge'
import type { Article } from '../home/records'
import {
  type ArticleCategory,
  type LandingBannerReply,
  type LandingGroupReply,
  type LandingItemReply,
  type LandingKey,
  toLandingBanner,
  toLandingGroup,
  toLandingItem,
} from './records'

const LANDING = '/appointment_platform/common/undertake'

/** The native app has separate content for `show_pic` and `personal_center`. */
const channelOf = (brand: LandingKey) =>
  shell() && (brand === 'show_pic' || brand === 'personal_center') ? 'zeva_app' : CHANNEL

export const getBannerListApi = (brand: LandingKey) =>
  get<LandingBannerReply[] | undefined>(`${LANDING}/banner_list`, { brand, channel: channelOf(brand) }).then(
    banners => listOf(banners, toLandingBanner),
  )
export const getResourceDataApi = (brand: LandingKey) =>
  get<LandingItemReply[] | undefined>(`${LANDING}/resource_data`, { brand, channel: channelOf(brand) }).then(
    resources => listOf(resources, toLandingItem),
  )
export const getProductDeployClassificationApi = (brand: LandingKey) =>
  get<LandingGroupReply[] | undefined>(`${LANDING}/product_deploy_classification`, { brand }).then(groups =>
    listOf(groups, toLandingGroup),
  )
export const getProductDeployListApi = (
  params: Paging & {
    brand: LandingKey
    /** Empty when the goods have no groups. */
    classificationId: number | ''
  },
) =>
  get<{ productDeployList?: LandingItemReply[]; total?: number } | undefined>(
    `${LANDING}/product_deploy_list`,
    {
      ...params,
      channel: channelOf(params.brand),
    },
  ).then(reply => toPage(toLandingItem)({ data: reply?.productDeployList, total: reply?.total }))
export const getProductDeployListToTindraShowApi = (brand: LandingKey) =>
  get<LandingGroupReply[] | undefined>(`${LANDING}/product_deploy_list_all_group_by_classification`, {
    brand,
    channel: channelOf(brand),
  }).then(groups => listOf(groups, toLandingGroup))

const ARTICLES = '/appointment_platform/index/index'

export const getArticleCategoryApi = () =>
  get<{ data?: ArticleCategory[] } | undefined>(`${ARTICLES}/article_category`, {
    channel: CHANNEL,
    page: 1,
    pageSize: 10,
  }).then(reply => orEmpty(reply?.data).sort((a, b) => a.sort - b.sort))
/** Combined, since articles have no id and can share a cover. */
const withKey = (article: Article) => ({ ...article, key: `${article.coverImage} ${article.nodeContent}` })
export const getArticleListApi = (params: Paging & { cityId: string; articleCategoryId: number }) =>
  get<Rows<Article> | undefined>(`${ARTICLES}/article_list`, {
    ...params,
    channel: CHANNEL,
  }).then(toPage(withKey))
