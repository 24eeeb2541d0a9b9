import { defineStore } from 'pinia'
import { resetUserFields } from '@/core/snapshot'
import {
  agreeProtocolVersionApi,
  fetchConsumeStore,
  fetchMemberRights,
  fetchMemberRules,
  fetchMilestonesInfo,
  fetchUserGiftCardMony,
  fetchUserInfo,
  getProfessionsApi,
  getProtocolVersionApi,
  modifyUserInfo,
  modifyUserTagApi,
} from './api'
import { type LevelRule, levelProgress, type MemberLevel, type Milestone, type WelfareRight } from './member'
import {
  type Member,
  type Profession,
  PROTOCOL_KEYS,
  type ProtocolKey,
  type User,
  type UserProtocol,
} from './records'

export const useUser = defineStore('user', {
  state: () => ({
    /** Somebody is logged in when the record has an id. */
    base: {} as Partial<User>,
    member: {} as Partial<Member>,
    memberRights: [] as WelfareRight[],
    milestonesList: [] as Milestone[],
    memberLevelRules: [] as LevelRule[],
    professionsInfo: [] as Profession[],
    userProtocolList: [] as UserProtocol[],
    /** The app is trying to log in by itself. */
    autoLogining: false,
    showLoginTip: false,
    giftCardMoney: 0,
  }),
  snapshot: {
    restore: ['base', 'member', 'memberRights', 'milestonesList', 'memberLevelRules', 'professionsInfo'],
  },
  userFields: ['base', 'member', 'memberRights', 'milestonesList', 'userProtocolList', 'giftCardMoney'],

  getters: {
    isLoggedIn: state => !!state.base.id,
    getMemberRightsByLevel: state => (level?: MemberLevel) =>
      level ? state.memberRights.filter(right => right.memberLevel.includes(level)) : [],
    upgradeNeedCond: state => (level: MemberLevel | undefined, kind: 'integral' | 'consume') =>
      levelProgress(state.member, state.memberLevelRules, level, kind),
    userProfessionsInfo({ base, professionsInfo }) {
      const industry = professionsInfo.find(({ professionId }) => professionId === base.industryId)
      const position = industry?.items.find(({ positionId }) => positionId === base.positionId)
      return { industry: industry?.name ?? '', position: position?.name ?? '' }
    },
  },

  actions: {
    async getUserInfo() {
      const user = await fetchUserInfo()
      // who logs in after another customer finds nothing of theirs
      if (this.base.id && this.base.id !== user.base.id) resetUserFields()
      this.merge(user)
      this.giftCardMoney = user.base.giftCardMoney
      this.getUserMoney().catch(() => {})
      this.getConsumeStore().catch(() => {})
      return user.base
    },
    merge({ base, member }: { base: Partial<User>; member: Partial<Member> }) {
      this.base = { ...this.base, ...base }
      this.member = { ...this.member, ...member }
    },
    async getConsumeStore() {
      this.merge({ base: { consumeStoreList: await fetchConsumeStore() }, member: {} })
    },
    async getUserMoney() {
      const balance = await fetchUserGiftCardMony()
      this.giftCardMoney = balance.giftCardMoney
      this.merge({ base: balance, member: {} })
    },
    async getMemberRules() {
      this.memberLevelRules = await fetchMemberRules()
    },
    async getMemberRights() {
      this.memberRights = await fetchMemberRights()
    },
    async getMilestonesInfo() {
      const { milestonesList, ...integral } = await fetchMilestonesInfo()
      this.merge({ base: {}, member: integral })
      this.milestonesList = milestonesList
    },
    async changeUserInfo({ type, ...fields }: { type?: 'info' | 'tag' } & Record<string, unknown>) {
      this.merge(await (type === 'tag' ? modifyUserTagApi(fields) : modifyUserInfo(fields)))
    },
    async getProfessionsInfo() {
      this.professionsInfo = (await getProfessionsApi()) ?? []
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
