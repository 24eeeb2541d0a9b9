import { createHash } from 'node:crypto'
import { groupBy, pick, range, sumBy } from 'es-toolkit'
import {
  REWARD_NEEDS_LEVEL,
  REWARD_SOLD_OUT,
  REWARD_TAKEN_ALREADY,
  REWARD_WITHDRAWN,
} from '../../src/core/failureCodes'
import { LEVEL_MAP } from '../../src/studio/member/levels'
import type {
  Delivery,
  ExchangedWelfareReply,
  WelfareCardReply,
  WelfareDetailReply,
} from '../../src/studio/welfare/records'
import { type Customer, type ExchangedReward, pointsOf } from '../data/customers'
import { bookPoints } from '../data/members'
import { PICTURES } from '../data/pictures'
import { type Reward, SHOP_BANNERS, VALID_DAYS } from '../data/rewards'
import { DAY, dateText, timeText, yearOf } from '../data/times'
import { type Call, customerOf, Refusal, type Replies } from '../reply'
import { pageOf } from './page'

/** The points shop, and where its rewards are sent. */
export const rewards: Replies = {
  'GET /project_crm/mobile/milestone_welfare/all_milestone_welfare': call => {
    const customer = customerOf(call)
    const offered = call.chain.rewards.filter(({ isWithdrawn }) => !isWithdrawn)
    return {
      data: Object.entries(groupBy(offered, ({ group }) => group)).map(([name, group], index) => ({
        id: index + 1,
        name,
        welfare: group.map(reward => toCard(reward, customer)),
      })),
    }
  },
  'GET /project_crm/mobile/milestone_welfare/get_banners': () => ({
    banners: SHOP_BANNERS.map(({ path, link }) => ({ img: PICTURES + path, redirectPath: link })),
  }),
  'GET /project_crm/mobile/milestone_welfare/get_welfare_activity': ({ data }) =>
    data.activityName === 'luckyMarketWelfare' ? { luckyMarketWelfare: { status: 'processing' } } : {},
  'GET /project_crm/mobile/milestone_welfare/get_special_welfare': () => [],

  'GET /project_crm/mobile/milestone_welfare/info': call =>
    toDetail(rewardBy(call, call.data.id), customerOf(call)),
  'POST /project_crm/mobile/milestone_welfare/exchange': call => {
    const customer = customerOf(call)
    const reward = rewardBy(call, call.data.welfareId)
    checkProof(call.data.token, customer)
    checkExchange(reward, customer)
    exchange(reward, customer)
    return true
  },
  'GET /project_crm/mobile/milestone_welfare/get_exchanged_welfare_list': call =>
    pageOf(
      customerOf(call)
        .rewards.filter(({ status }) => status === call.data.status)
        .map(record => toExchanged(record, rewardBy(call, record.rewardId))),
      call.data,
    ),

  // points expire at the end of the second year after they were earned; the oldest are spent first
  'GET /project_crm/mobile/memberPoints/getPointCleared': call => {
    const year = yearOf(timeText(Date.now()))
    const due = sumBy(customerOf(call).points, ({ points, createdAt }) =>
      points < 0 || yearOf(createdAt) <= year - 2 ? points : 0,
    )
    return due > 0 ? { point: due, point_cleared_time: `${year}-12-31` } : []
  },
  'POST /project_crm/common/mini_program_message/subscribe': call => {
    const messages: { event: string; status: string }[] = call.data.messages
    customerOf(call).subscriptions.push(
      ...messages.flatMap(({ event, status }) => (status === 'accept' ? event : [])),
    )
    return true
  },

  'POST /project_crm/mobile/milestone_welfare_records/save_delivery_info': call => {
    const record = customerOf(call).rewards.find(({ id }) => id === Number(call.data.id))
    if (record?.status !== 'unused') throw new Refusal('这份福利不能再填写地址')
    record.status = 'used'
    return saveDelivery(call, `reward-${record.id}`)
  },
  'GET /project_crm/mobile/milestone_welfare_records/get_delivery_info': call =>
    deliveryOf(call, `reward-${call.data.id}`),
  'POST /project_crm/mobile/immediatelyLotteryActivity/saveDeliveryInfo': call =>
    saveDelivery(call, `prize-${call.data.myRewardId}`),
  'GET /project_crm/mobile/immediatelyLotteryActivity/getDeliveryInfo': call =>
    deliveryOf(call, `prize-${call.data.myRewardId}`),
}

function rewardBy({ chain }: Call, id: number | string): Reward {
  const reward = chain.rewards.find(({ rewardId }) => rewardId === Number(id))
  if (!reward) throw new Refusal('没有找到这份福利')
  return reward
}

const isOffered = ({ levels }: Reward, { level }: Customer) => !levels || levels.includes(level)

/** Tolerated difference between the phone's clock and ours, in seconds. */
const CLOCK_SLACK = 300

function checkProof(token: string, { userId }: Customer) {
  // the app's own setting, so that both sides sign with the same key
  const key = process.env.VITE_EXCHANGE_PROOF_KEY ?? ''
  const proofAt = (second: number) => createHash('sha256').update(`${key}:${second}:${userId}`).digest('hex')
  const now = Math.floor(Date.now() / 1000)
  if (!range(now - CLOCK_SLACK, now + CLOCK_SLACK).some(second => proofAt(second) === token))
    throw new Refusal('请求已失效，请检查手机时间后重试')
}

function checkExchange(reward: Reward, customer: Customer) {
  const month = timeText(Date.now()).slice(0, 'YYYY-MM'.length)
  const hadItThisMonth = customer.rewards.some(
    ({ rewardId, exchangeTime }) => rewardId === reward.rewardId && exchangeTime.startsWith(month),
  )
  if (reward.isWithdrawn) throw new Refusal('福利已下架', REWARD_WITHDRAWN)
  if (!isOffered(reward, customer)) throw new Refusal('会员等级不满足', REWARD_NEEDS_LEVEL)
  if (reward.stock === 0) throw new Refusal('库存不足', REWARD_SOLD_OUT)
  if (hadItThisMonth) throw new Refusal('本周期内已兑换', REWARD_TAKEN_ALREADY)
  if (pointsOf(customer) < reward.points) throw new Refusal('纪念值不够了，下次再来换吧')
}

function exchange(reward: Reward, customer: Customer) {
  const now = Date.now()
  const id = 6500 + customer.rewards.length
  const end = now + VALID_DAYS * DAY
  if (reward.stock > 0) reward.stock--
  reward.exchangeCount++
  bookPoints(customer, -reward.points, 'exchange')
  customer.rewards.unshift({
    id,
    rewardId: reward.rewardId,
    exchangeTime: timeText(now),
    validUntil: dateText(end),
    status: 'unused',
    code: `QH${id}`,
  })
  if (reward.coupon)
    customer.coupons.unshift({
      ...reward.coupon,
      couponId: 7000 + id,
      name: reward.name,
      stopUsage: timeText(end),
    })
}

const toCard = (reward: Reward, { subscriptions }: Customer): WelfareCardReply => ({
  id: reward.rewardId,
  name: reward.name,
  integral: reward.points,
  exchange_count: reward.exchangeCount,
  is_subscribe: subscriptions.includes(`milestone_welfare_count_notify_${reward.rewardId}`),
  inventory_count: String(reward.stock),
  extend: { single_exchange_quantity: 1, img: [reward.path] },
})

const brandOf = ({ kind, line }: Reward) =>
  kind === 'coupon' ? { brand: line === 'family' ? 'family' : 'zeva', store_type: line } : {}

function toDetail(reward: Reward, customer: Customer): WelfareDetailReply {
  const card = toCard(reward, customer)
  return {
    ...card,
    preferential_type: reward.kind,
    is_match_exchange_crowd: isOffered(reward, customer),
    welfare_replenish_tips: '已经换完了，补货后告诉你',
    extend: {
      ...card.extend,
      ...brandOf(reward),
      coupon_limit_description: reward.description,
      valid_period_type: 'receive_after',
      valid_period_receive_after: VALID_DAYS,
      valid_period_receive_expired_time: reward.partner && dateText(Date.now() + VALID_DAYS * DAY),
      cycle_exchange_type: 'month',
      cycle_every: 1,
      cycle_exchange_quantity: 1,
      description_front_type: 'word',
      description_word: '兑换后不退回纪念值。\n\n兑换记录可以在「已兑福利」里查看。',
      description_img: reward.pictures,
      exchange_crowd: reward.levels
        ? { type: 'people_group_pack', people_group_pack_name: reward.levels.map(level => LEVEL_MAP[level]) }
        : { type: 'all' },
    },
  }
}

function toExchanged(record: ExchangedReward, reward: Reward): ExchangedWelfareReply {
  const { partner } = reward
  return {
    id: record.id,
    welfare_id: reward.rewardId,
    name: reward.name,
    img: [reward.path],
    avg_exchange_integral: reward.points,
    exchange_time: record.exchangeTime.slice(0, 'YYYY-MM-DD HH:mm'.length),
    start: record.exchangeTime.slice(0, 10),
    end: record.validUntil,
    status: record.status,
    preferential_type: reward.kind,
    split_after_code: record.code,
    ...brandOf(reward),
    other_coupon_code_is_redirect: !!partner?.link,
    ...(partner?.link
      ? { other_coupon_code_redirect_info: [{ product_name: partner.product, h5_page_url: partner.link }] }
      : { other_coupon_code_not_redirect_product_name: partner?.product }),
  }
}

const deliveryOf = (call: Call, what: string): Partial<Delivery> => customerOf(call).deliveries[what] ?? {}

function saveDelivery(call: Call, what: string) {
  customerOf(call).deliveries[what] = pick(call.data, ['receiver', 'phone', 'address'])
  return true
}
