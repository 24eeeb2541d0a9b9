import { SEASONS, variantsOf } from '../data/seasonList'
import {
  confessionSeason,
  graduationSeason,
  guofengSeason,
  princessSeason,
  schoolSeason,
} from '../data/seasons'
import { type Call, customerOf, Refusal, type Replies } from '../reply'
import { cards, postsUnder, SORTS, unpostedOrders } from './community'

const ACTIVITY = '/zeva_content_community/content/content_activity'
const NOTIFY = '/appointment_platform/user/notify'

/** The five campaign pages, and subscriptions to their notices. */
export const seasons: Replies = {
  [`GET ${ACTIVITY}/school_season_config`]: schoolSeason,
  [`GET ${ACTIVITY}/graduation_season_config`]: graduationSeason,
  [`GET ${ACTIVITY}/chinese_style_season_config`]: guofengSeason,
  [`GET ${ACTIVITY}/princess_season_config`]: princessSeason,
  [`GET ${ACTIVITY}/common_activity_config`]: call => {
    if (seasonOf(call) !== SEASONS.confession) throw new Refusal('活动不存在')
    return confessionSeason()
  },

  [`GET ${ACTIVITY}/content_list`]: call => {
    const wanted: number[] | undefined = call.data.productIdsStr?.split(',').map(Number)
    const posts = postsUnder(call).filter(
      ({ photos }) => !wanted || photos.some(({ skuId }) => wanted.includes(skuId)),
    )
    return cards(call, (SORTS[call.data.sortType] ?? SORTS.recommend)(posts))
  },
  [`GET ${ACTIVITY}/unreleased_activity_order_exists`]: call => {
    const variants = variantsOf(seasonOf(call))
    return unpostedOrders(call).some(({ lines }) => lines.some(({ skuId }) => variants.includes(skuId)))
  },

  [`POST ${NOTIFY}/is_subscribe_wx_app_notify`]: call => call.chain.subscriptions.has(subscriptionOf(call)),
  [`POST ${NOTIFY}/subscribe_wx_app_notify`]: call => {
    call.chain.subscriptions.add(subscriptionOf(call))
    return true
  },
}

function seasonOf({ data }: Call) {
  const season = Object.values(SEASONS).find(({ activityName }) => activityName === data.activityName)
  if (!season) throw new Refusal('活动不存在')
  return season
}

function subscriptionOf(call: Call) {
  const { event, orderNo = '' } = call.data
  if (!event) throw new Refusal('缺少订阅事件')
  return `${customerOf(call).userId} ${event} ${orderNo}`
}
