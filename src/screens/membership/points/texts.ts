import {
  POINTS_UNDER_REVIEW,
  REWARD_NEEDS_LEVEL,
  REWARD_OFF_SALE,
  REWARD_SOLD_OUT,
  REWARD_TAKEN_ALREADY,
  REWARD_WITHDRAWN,
} from '@/core/failureCodes'

export const POINT_RECORD_NAMES: Partial<Record<string, string>> = {
  order: '完成订单',
  share: '分享照片',
  activity: '活动奖励',
  exchange: '兑换福利',
}

export const POINTS_EXPLANATION = {
  title: '纪念值说明',
  info: [
    {
      heading: '纪念值说明：',
      text: '纪念值由基础纪念值和奖励纪念值组成。在青禾映照相馆、青禾映大师门店每实付1元（含零售商品），获得1点基础纪念值；在线上预约平台参加活动、完成任务，或凭会员等级加速，可获得奖励纪念值。',
    },
    { heading: '纪念值应用：', text: '纪念值可以兑换福利中心的各项福利，每次兑换扣除该福利所需的纪念值。' },
    {
      heading: '纪念值有效期：',
      text: '纪念值的有效期为两年。每年12月31日清零已到期的纪念值，即两年前那一年获得且尚未使用的部分。',
    },
  ],
}

const WITHDRAWN = '抱歉，此福利已被下架，不可兑换'

/** Reasons for a refused exchange. */
export const EXCHANGE_REFUSALS: Partial<Record<number, string>> = {
  [REWARD_SOLD_OUT]: '抱歉该福利被抢光啦，后台正在加急补货中',
  43520180279: '当前兑换人数过多，请稍后再试',
  [REWARD_TAKEN_ALREADY]: '您在本周期内已兑换过此福利，暂不可重复兑换，请持续关注',
  [POINTS_UNDER_REVIEW]: '您当前的账号纪念值存在异常情况，暂无法兑换福利，可联系小青禾了解详情',
  [REWARD_WITHDRAWN]: WITHDRAWN,
  [REWARD_OFF_SALE]: WITHDRAWN,
  [REWARD_NEEDS_LEVEL]: '抱歉，您当前的会员等级不满足福利兑换要求，不可兑换',
}
