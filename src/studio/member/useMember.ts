import type { MemberLevel } from '../user/records'
import { useUser } from '../user/store'
import { fetchMemberRights, fetchMemberRules, fetchMilestonesInfo } from './api'
import { levelProgress } from './records'

/** The customer's level, rights and points. Their fields are saved with the user. */
export function useMember() {
  const user = useUser()
  return {
    getMemberRightsByLevel: (level?: MemberLevel) =>
      level ? user.memberRights.filter(right => right.memberLevel.includes(level)) : [],
    upgradeNeedCond: (level: MemberLevel | undefined, kind: 'integral' | 'consume') =>
      levelProgress(user.member, user.memberLevelRules, level, kind),

    async getMemberRules() {
      user.memberLevelRules = await fetchMemberRules()
    },
    async getMemberRights() {
      user.memberRights = await fetchMemberRights()
    },
    async getMilestonesInfo() {
      const { milestonesList, ...integral } = await fetchMilestonesInfo()
      user.merge({ base: {}, member: integral })
      user.milestonesList = milestonesList
    },
  }
}
