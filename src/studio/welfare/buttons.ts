import { appLine } from '../brands/records'
import { type ExchangedReward, isSoldOut, type RewardDetail } from './records'

export type RewardRequest = 'exchange' | 'subscribe'

interface Situation {
  /** Undefined while loading. */
  reward?: Pick<RewardDetail, 'points' | 'stock' | 'units' | 'isOffered' | 'isSubscribed'>
  /** The member's points. */
  points: number
  /** The native app has no message subscriptions. */
  inShell: boolean
  sending?: RewardRequest
  succeeded?: RewardRequest
}

/** The button of a reward. Disabled without a `request`. */
export function exchangeButton({ reward, points, inShell, sending, succeeded }: Situation): {
  text: string
  request?: RewardRequest
} {
  if (sending) return { text: sending === 'subscribe' ? '订阅中...' : '兑换中...' }
  if (succeeded) return { text: succeeded === 'subscribe' ? '订阅成功' : '兑换成功' }
  if (!reward) return { text: '暂时不可兑换' }
  if (!reward.isOffered) return { text: '暂无资格兑换此福利' }
  if (isSoldOut(reward)) {
    if (inShell) return { text: '福利被抢光了哦' }
    return reward.isSubscribed ? { text: '已订阅' } : { text: '订阅到货通知', request: 'subscribe' }
  }
  return points < reward.points ? { text: '纪念值不足' } : { text: '纪念值兑换', request: 'exchange' }
}

export type RewardUse =
  | { to: 'address'; isDetail: boolean }
  | { to: 'partner' | 'pickUp' | 'miniProgram' }
  | { to: 'catalogue'; mark: string }

type Exchanged = Pick<ExchangedReward, 'type' | 'status' | 'brand' | 'storeType'>

function placeOfUse({ type, brand, storeType }: Exchanged): RewardUse {
  if (type === 'other') return { to: 'partner' }
  if (type === 'retail') return { to: 'pickUp' }
  if (brand === 'show_pic' || storeType === 'family') return { to: 'miniProgram' }
  return {
    to: 'catalogue',
    mark: storeType === 'kids' ? 'family' : (appLine(storeType)?.linkKey ?? 'zeva_blue'),
  }
}

/** The button of an exchanged reward; undefined when there is nothing left to do. */
export function exchangedButton(reward: Exchanged): ({ text: string } & RewardUse) | undefined {
  if (reward.type === 'entity' && reward.status !== 'expired') {
    const isDetail = reward.status === 'used'
    return { text: isDetail ? '查看信息' : '填写地址', to: 'address', isDetail }
  }
  if (reward.status === 'unused') return { text: '去使用', ...placeOfUse(reward) }
}
