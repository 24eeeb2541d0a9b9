import { APP_LINES, brandBy, LINES } from '../brands/records'
import { type Period, type RewardDetail, WELFARE_TYPE_MAP, type WelfareTerms } from './records'

const DAY_TRANS: Record<Period, string> = { day: '天', month: '月', year: '年' }

/** The name of the children's line is only a code, so it goes by that of its stores. */
function nameOf(line?: string) {
  const brand = brandBy('code', line)
  return line === 'kids' ? brand?.storeName : brand?.name
}

/** Empty for a brand without a name. */
export function brandText({ brand, store_type }: WelfareTerms) {
  if (brand !== 'zeva') return nameOf(brand) ?? ''
  const lines = store_type ? [store_type] : APP_LINES
  return lines
    .map(line => (line === 'blue' ? '青禾映照相馆' : (nameOf(line) ?? LINES.gold.storeName)))
    .join('、')
}

function validity({ type, terms }: Pick<RewardDetail, 'type' | 'terms'>) {
  const {
    valid_period_receive_expired_time: end,
    valid_period_receive_after: days,
    valid_period_receive_cycle: period,
  } = terms
  if (type === 'other') return end && `领取后至${end}有效`
  if (terms.valid_period_type === 'receive_after') return days && `领取后${days}天内有效`
  return period && `当${DAY_TRANS[period]}有效`
}

function crowd({ exchange_crowd }: WelfareTerms) {
  if (exchange_crowd?.type === 'all') return '全部会员'
  return exchange_crowd?.type === 'people_group_pack' && exchange_crowd.people_group_pack_name?.join('，')
}

const limit = ({
  cycle_exchange_type: unit,
  cycle_every = 1,
  cycle_exchange_quantity: times,
}: WelfareTerms) =>
  unit && times && `每${cycle_every > 1 ? cycle_every : ''}${DAY_TRANS[unit]}可兑换${times}次`

/** The terms of a reward as rows with labels, without empty ones. */
export const termRows = (reward: Pick<RewardDetail, 'type' | 'terms'>) =>
  Object.entries({
    福利类型: WELFARE_TYPE_MAP[reward.type],
    适用品牌: brandText(reward.terms),
    有效期: validity(reward),
    兑换人群: crowd(reward.terms),
    兑换次数限制: limit(reward.terms),
  }).flatMap(([label, text]) => (text ? [{ label, text }] : []))
