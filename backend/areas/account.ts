import { pick, sumBy } from 'es-toolkit'
import {
  type Profession,
  PROTOCOL_KEYS,
  type ProtocolKey,
  type UserProtocol,
  type UserReply,
} from '../../src/studio/user/records'
import type { Chain } from '../data'
import { isAvailable } from '../data/coupons'
import { balanceOf, type Customer, pointsOf, togetherDays } from '../data/customers'
import { giftStatusOf, growthOf, reviewTimeOf, rewardCompleteInfo } from '../data/members'
import { PREFERENCES, PROFESSIONS, PURPOSES } from '../data/membership'
import { isClosed } from '../data/orderLife'
import { type Call, customerIfLoggedIn, customerOf, Refusal, type Replies } from '../reply'

const PROTOCOL_NAMES: Record<ProtocolKey, string> = {
  content_protocol: '青禾映发布规范',
  blue_user_protocol: '青禾映服务协议',
  third_protocol: '第三方信息共享清单',
  privacy_and_third_protocol: '青禾映隐私政策',
  account_and_usage_protocol: '账号使用规则',
}

export const account: Replies = {
  'GET /appointment_platform/user/user/detail': call => detail(call),
  'POST /appointment_platform/user/user/edit_info': call => {
    const customer = customerOf(call)
    if (call.data.birth && customer.tags.editBirthday) throw new Refusal('生日只能修改一次')
    const editable = Object.keys(customer.profile).filter(field => field !== 'phone')
    Object.assign(customer.profile, pick(call.data, editable))
    if (call.data.birth) customer.tags.editBirthday = true
    rewardCompleteInfo(customer)
    return detail(call)
  },
  'POST /appointment_platform/user/user/edit_tag': call => {
    const customer = customerOf(call)
    const { enablePush = customer.enablePush, ...tags } = call.data
    customer.enablePush = enablePush
    Object.assign(customer.tags, tags)
    return detail(call)
  },
  'GET /appointment_platform/user/user/preferences': () => ({ preferences: PREFERENCES, purposes: PURPOSES }),
  'GET /appointment_platform/user/user/professions': (): Profession[] => PROFESSIONS,

  'GET /project_crm/mobile/milestone/is_need_new_user_guide': call => !customerOf(call).guideSeen,
  'POST /project_crm/mobile/milestone/save_new_user_guide': call => (customerOf(call).guideSeen = true),

  'POST /bsc-support/user/deleteAccount': call => {
    const { chain } = call
    const customer = customerOf(call)
    const { userId } = customer
    if (hasOpenOrder(chain, customer))
      return { status: 'FAIL', message: '您还有未完成的订单，完成后才能注销账号' }
    chain.customers = chain.customers.filter(other => other !== customer)
    chain.cancelledUserIds.push(userId)
    chain.posts = chain.posts.filter(post => post.userId !== userId)
    return { status: 'SUCCESS', message: '' }
  },

  'GET /bsc-ab-split/ab-split/privacy/user/individuation/getStatus': call => customerOf(call).individualised,
  'POST /bsc-ab-split/ab-split/privacy/user/individuation/setStatus': call => {
    customerOf(call).individualised = call.data.status
    return true
  },

  // visitors have nothing to agree to
  'POST /bsc-support/userProtocol/accessWhiteUrls/getUserProtocols': call => {
    const customer = customerIfLoggedIn(call)
    return PROTOCOL_KEYS.filter(key => call.data.userProtocolKeys.includes(key)).map((key): UserProtocol => ({
      userProtocolKey: key,
      userProtocolName: PROTOCOL_NAMES[key],
      latestVersion: '1.0',
      // the other agreements are part of the app
      userProtocolUrl: key === 'account_and_usage_protocol' ? '/official/' : undefined,
      updateVersion: !!customer && !customer.protocols.includes(key),
    }))
  },
  'POST /bsc-support/userProtocol/setUserProtocol': call => {
    customerOf(call).protocols.push(...call.data.userProtocolKeys)
    return true
  },
}

export const hasOpenOrder = ({ orders }: Chain, { userId }: Customer) =>
  orders.some(order => order.userId === userId && order.status !== 'finished' && !isClosed(order))

function detail(call: Call): UserReply {
  const customer = customerOf(call)
  const shot = call.chain.orders.filter(
    ({ userId, status }) => userId === customer.userId && status === 'finished',
  )
  return {
    ...customer.profile,
    userId: customer.userId,
    unionId: `union-${customer.userId}`,
    tags: customer.tags,
    hasPassword: !!customer.password,
    togetherDays: togetherDays(customer),
    medalNum: Object.keys(customer.medals).length,
    isAlert: customer.levelIsNews,
    preferentialInfo: { couponsCount: customer.coupons.filter(isAvailable).length, ...balanceOf(customer) },
    memberInfo: {
      userLevel: customer.level,
      userExp: growthOf(customer),
      userIntegral: pointsOf(customer),
      consumeNum: customer.consumeNum,
      reviewTime: customer.level === 'v1' ? undefined : reviewTimeOf(customer),
      milestoneStatus: giftStatusOf(customer),
      consumeTotal: sumBy(shot, order => order.realMoney),
      enablePush: customer.enablePush,
      isCollegeStudent: !!customer.isStudent,
    },
  }
}
