import { groupBy } from 'es-toolkit'
import { type Customer, type ExchangedReward, pointsOf } from '../data/customers'
import { type Reward, REWARDS } from '../data/membership'
import { DAY, dateText, timeText } from '../data/times'
import { type Call, customerOf, Refusal, type Replies } from '../reply'
import { pageOf } from './page'

/** What members exchange for their points, and where it is sent. */
export const rewards: Replies = {
  'GET /project_crm/mobile/milestone_welfare/all_milestone_welfare': () => ({
    data: Object.entries(groupBy(REWARDS, ({ group }) => group)).map(([name, group], index) => ({
      id: index + 1,
      name,
      welfare: group.map(reward => ({
        id: reward.rewardId,
        name: reward.name,
        integral: reward.points,
        exchange_count: 0,
        is_subscribe: false,
        inventory_count: reward.stock,
        extend: { single_exchange_quantity: 1, img: [reward.path] },
      })),
    })),
  }),
  'GET /project_crm/mobile/milestone_welfare/get_banners': () => ({ banners: [] }),
  // no lottery is on
  'GET /project_crm/mobile/milestone_welfare/get_welfare_activity': () => ({}),
  'GET /project_crm/mobile/milestone_welfare/get_special_welfare': () => [],

  'GET /project_crm/mobile/milestone_welfare/info': ({ data }) => {
    const reward = rewardBy(data.id)
    return {
      id: reward.rewardId,
      name: reward.name,
      is_subscribe: false,
      preferential_type: reward.kind,
      integral: reward.points,
      is_match_exchange_crowd: true,
      inventory_count: reward.stock,
      welfare_replenish_tips: '已经换完了，补货后告诉你',
      extend: {
        brand: 'zeva',
        store_type: 'blue',
        single_exchange_quantity: 1,
        coupon_limit_description: reward.description,
        valid_period_type: 'receive_after',
        valid_period_receive_after: VALID_DAYS,
        cycle_exchange_type: 'month',
        cycle_every: 1,
        cycle_exchange_quantity: 1,
        description_front_type: 'word',
        description_word: '兑换后不退回纪念值。',
        description_img: [],
        img: [reward.path],
        exchange_crowd: { type: 'all', people_group_pack_name: [] },
      },
    }
  },
  'POST /project_crm/mobile/milestone_welfare/exchange': call => {
    exchange(customerOf(call), rewardBy(call.data.welfareId))
    return true
  },
  'GET /project_crm/mobile/milestone_welfare/get_exchanged_welfare_list': call =>
    pageOf(
      customerOf(call)
        .rewards.filter(({ status }) => status === call.data.status)
        .map(toExchanged),
      call.data,
    ),

  // points of this chain do not expire: an empty list says that none are due
  'GET /project_crm/mobile/memberPoints/getPointCleared': () => [],
  'POST /project_crm/common/mini_program_message/subscribe': call => !!customerOf(call),

  'POST /project_crm/mobile/milestone_welfare_records/save_delivery_info': call =>
    saveDelivery(call, `reward-${call.data.id}`),
  'GET /project_crm/mobile/milestone_welfare_records/get_delivery_info': call =>
    customerOf(call).deliveries[`reward-${call.data.id}`] ?? {},
  'POST /project_crm/mobile/immediatelyLotteryActivity/saveDeliveryInfo': call =>
    saveDelivery(call, `prize-${call.data.myRewardId}`),
  'GET /project_crm/mobile/immediatelyLotteryActivity/getDeliveryInfo': call =>
    customerOf(call).deliveries[`prize-${call.data.myRewardId}`] ?? {},
}

const VALID_DAYS = 90

function rewardBy(id: number | string): Reward {
  const reward = REWARDS.find(({ rewardId }) => rewardId === Number(id))
  if (!reward) throw new Refusal('没有找到这份福利')
  return reward
}

function exchange(customer: Customer, reward: Reward) {
  if (reward.stock === 0) throw new Refusal('已经换完了，补货后告诉你')
  if (pointsOf(customer) < reward.points) throw new Refusal('纪念值不够了，下次再来换吧')

  const now = Date.now()
  const id = 6100 + customer.rewards.length
  customer.points.unshift({
    recordId: 8100 + id,
    points: -reward.points,
    type: 'exchange',
    createdAt: timeText(now),
  })
  customer.rewards.unshift({
    id,
    rewardId: reward.rewardId,
    exchangeTime: timeText(now),
    validUntil: dateText(now + VALID_DAYS * DAY),
    status: 'unused',
    code: `QH${id}`,
  })
  if (reward.discount) {
    const stopUsage = timeText(now + VALID_DAYS * DAY)
    customer.coupons.push({ couponId: 7000 + id, name: reward.name, discount: reward.discount, stopUsage })
  }
}

function toExchanged({ id, rewardId, exchangeTime, validUntil, status, code }: ExchangedReward) {
  const { name, path, points, kind } = rewardBy(rewardId)
  return {
    id,
    welfare_id: rewardId,
    name,
    img: [path],
    avg_exchange_integral: points,
    exchange_time: exchangeTime,
    start: exchangeTime.slice(0, 10),
    end: validUntil,
    status,
    preferential_type: kind,
    split_after_code: code,
    brand: 'zeva',
    store_type: 'blue',
  }
}

function saveDelivery(call: Call, what: string) {
  customerOf(call).deliveries[what] = call.data
  return true
}
