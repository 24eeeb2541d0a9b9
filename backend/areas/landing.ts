import type { Article } from '../../src/studio/home/records'
import type {
  ArticleCategory,
  LandingBannerReply,
  LandingGroupReply,
  LandingItemReply,
} from '../../src/studio/landing/records'
import { STORIES } from '../data/home'
import { LANDINGS, PROFILE_BANNERS, STORY_CATEGORIES } from '../data/landing'
import { article, PICTURES, scene } from '../data/pictures'
import { SEASONS } from '../data/seasonList'
import { type Call, customerOf, type Replies } from '../reply'
import { toArticle } from './home'
import { pageOf } from './page'

const LANDING = '/appointment_platform/common/undertake'
const SHOOT = '/appointment_platform/company_shoot/company_shoot'

const SEASON_ARTICLES = Object.values(SEASONS).map(({ name, title, address, setting }): Article => ({
  nodeType: 'mini_app',
  nodeContent: address,
  coverImage: PICTURES + scene(setting, 'story', `${title}~${name}`),
}))

export const landing: Replies = {
  [`GET ${LANDING}/banner_list`]: call =>
    landingOf(call).banners.map(({ title, setting }): LandingBannerReply => ({
      imgOriginalHost: PICTURES,
      imgPath: scene(setting, 'hero', title),
      jumpType: 'null',
    })),
  [`GET ${LANDING}/resource_data`]: call =>
    call.data.brand === 'personal_center'
      ? PROFILE_BANNERS
      : (landingOf(call).tiles ?? []).map(({ title, text, setting }): LandingItemReply => ({
          type: 'image_text',
          title,
          subheading: text,
          imgOriginalHost: PICTURES,
          imgPath: scene(setting, 'tile'),
          jumpType: 'null',
        })),
  [`GET ${LANDING}/product_deploy_classification`]: call =>
    groupsOf(call).map(({ productDeployList: _, ...group }) => group),
  [`GET ${LANDING}/product_deploy_list`]: call => {
    const groups = groupsOf(call)
    const wanted = groups.find(
      ({ classificationId }) => classificationId === Number(call.data.classificationId),
    )
    const { data, total } = pageOf((wanted ?? groups[0]).productDeployList!, call.data)
    return { productDeployList: data, total }
  },
  [`GET ${LANDING}/product_deploy_list_all_group_by_classification`]: groupsOf,

  'GET /appointment_platform/index/index/article_category': (): { data: ArticleCategory[] } => ({
    data: STORY_CATEGORIES.map((name, index) => ({ articleCategoryId: index + 1, name, sort: index + 1 })),
  }),
  'GET /appointment_platform/index/index/article_list': ({ data }): { data: Article[]; total: number } => {
    const category = Number(data.articleCategoryId)
    const articles = [...STORIES.map(toArticle), ...SEASON_ARTICLES].filter(
      (_, index) => !category || index % STORY_CATEGORIES.length === category - 1,
    )
    return pageOf(articles, data)
  },

  [`GET ${SHOOT}/check_is_submit_shoot_requirement`]: call => {
    const { userId } = customerOf(call)
    return call.chain.shootRequests.some(request => request.uniqueId === userId)
  },
  [`POST ${SHOOT}/add_company_shoot_requirement`]: ({ chain, data }) => {
    chain.shootRequests.push(data as (typeof chain.shootRequests)[number])
    return true
  },
}

const landingOf = ({ data }: Call) =>
  LANDINGS[data.brand as keyof typeof LANDINGS] ?? { banners: [], groups: [] }

function groupsOf(call: Call): LandingGroupReply[] {
  return landingOf(call).groups.map(({ name, offers }, index) => ({
    classificationId: index + 1,
    classificationName: name,
    productDeployList: offers.map(({ name, kind, setting, price, text, topicId }) => ({
      name,
      price,
      explain: text,
      imgOriginalHost: PICTURES,
      imgPath: kind ? article(kind, setting) : scene(setting, text ? 'landscape' : 'square'),
      ...(topicId ? { jumpType: 'gift_card', jumpValue: String(topicId) } : { jumpType: call.data.brand }),
    })),
  }))
}
