import { defineStore } from 'pinia'
import { ignoreApiError, Outdated } from '@/core/apiError'
import { dropCoveredPages } from '@/core/navigation/stack'
import { silently } from '@/core/request'
import { getToken, session, setToken } from '@/core/session'
import { forgetUser } from '@/core/snapshot'
import { storage } from '@/core/storage'
import { userData } from '@/core/userData'
import {
  agreeProtocolVersionApi,
  fetchConsumeStore,
  fetchUserGiftCardMoney,
  fetchUserInfo,
  getProfessionsApi,
  getProtocolVersionApi,
  modifyUserInfo,
  modifyUserTagApi,
} from './api'
import {
  type LevelRule,
  type Member,
  type Milestone,
  type Profession,
  PROTOCOL_KEYS,
  type ProtocolKey,
  type User,
  type UserProtocol,
  type WelfareRight,
} from './records'

/** The number of coupons when the wallet was last opened. */
const READ_COUPON_NUM = 'READ-COUPON-NUM'

/** Numbers the requests for the balance, so that a late reply cannot overwrite a newer one. */
const balanceRequests = { sent: 0, shown: 0 }

export const useUser = defineStore('user', {
  state: () => ({
    /** Kept after the session has ended, until the next login. Check `isLoggedIn` before showing it. */
    base: {} as Partial<User>,
    member: {} as Partial<Member>,
    memberRights: [] as WelfareRight[],
    milestonesList: [] as Milestone[],
    memberLevelRules: [] as LevelRule[],
    professionsInfo: [] as Profession[],
    userProtocolList: [] as UserProtocol[],
    /** The silent login at the start of the app is running. */
    autoLogining: false,
    showLoginTip: false,
    /** The silent login got no answer. It is tried again when the network is back. */
    isUnanswered: false,
    /** The red dot on the profile tab. */
    unreadCoupon: false,
  }),
  snapshot: {
    restore: ['base', 'member', 'memberRights', 'milestonesList', 'memberLevelRules', 'professionsInfo'],
    write: ({ base }) => ({ giftCardMoney: base.giftCardMoney ?? 0 }),
  },
  userFields: ['base', 'member', 'memberRights', 'milestonesList', 'userProtocolList', 'unreadCoupon'],
  userStorage: [READ_COUPON_NUM],

  getters: {
    isLoggedIn: state => !!state.base.id && session.hasToken(),
    giftCardMoney: state => state.base.giftCardMoney ?? 0,
    userProfessionsInfo({ base, professionsInfo }) {
      const industry = professionsInfo.find(({ professionId }) => professionId === base.industryId)
      const position = industry?.items.find(({ positionId }) => positionId === base.positionId)
      return { industry: industry?.name ?? '', position: position?.name ?? '' }
    },
  },

  actions: {
    /** Loads the customer of a login token. Until then, the previous customer stays logged in. */
    async getUserInfo(token?: string) {
      const isOver = session.watchEnd()
      const tokenBefore = getToken()
      const user = await fetchUserInfo({ token })
      // overtaken by a sign-out or another login, perhaps in another tab
      const isOvertaken = token ? isOver() || getToken() !== tokenBefore : userData.isReplaced()
      if (isOvertaken) throw new Outdated()

      const isOther = (id?: number) => !!id && id !== user.base.id
      if (isOther(this.base.id)) this.forgetCustomer()
      // after a restart, only stored records of the last customer are left
      else if (isOther(userData.owner())) forgetUser()
      // in this order, since another tab reads the token when the owner changes
      if (token) setToken(token)
      userData.setOwner(user.base.id)
      this.merge(user)
      silently(this.getUserMoney).catch(ignoreApiError)
      silently(this.getConsumeStore).catch(ignoreApiError)
      return user.base
    },
    /** Removes the customer's data and pages, and ignores their pending replies. */
    forgetCustomer() {
      session.end()
      forgetUser()
      dropCoveredPages()
    },
    merge({ base, member }: { base: Partial<User>; member: Partial<Member> }) {
      this.base = { ...this.base, ...base }
      this.member = { ...this.member, ...member }
    },
    lookForNewCoupons() {
      const read = storage.get<number>(READ_COUPON_NUM)
      this.unreadCoupon = !!read && (this.base.couponNum ?? 0) > read
    },
    markCouponsRead() {
      storage.set(READ_COUPON_NUM, this.base.couponNum ?? 0)
      this.unreadCoupon = false
    },
    async getConsumeStore() {
      this.merge({ base: { consumeStoreList: await fetchConsumeStore() }, member: {} })
    },
    async getUserMoney() {
      const request = ++balanceRequests.sent
      const balance = await fetchUserGiftCardMoney()
      if (request < balanceRequests.shown) return
      balanceRequests.shown = request
      this.merge({ base: balance, member: {} })
    },
    async changeUserInfo({ type, ...fields }: { type?: 'info' | 'tag' } & Record<string, unknown>) {
      this.merge(await (type === 'tag' ? modifyUserTagApi(fields) : modifyUserInfo(fields)))
    },
    async getProfessionsInfo() {
      this.professionsInfo = await getProfessionsApi()
    },
    async getProtocolVersion() {
      this.userProtocolList = (await getProtocolVersionApi(PROTOCOL_KEYS)) ?? []
    },
    async agreeProtocolVersion(keys: ProtocolKey[]) {
      if (!(await agreeProtocolVersionApi(keys))) return
      this.userProtocolList = this.userProtocolList.map(protocol =>
        keys.includes(protocol.userProtocolKey) ? { ...protocol, updateVersion: false } : protocol,
      )
    },
  },
})
