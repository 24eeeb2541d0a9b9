import type { MemberLevel } from '../user/records'
import { useUser } from '../user/store'
import { fetchMemberRights, fetchMemberRules, fetchMilestonesInfo, hideMemberPopup } from './api'
import type { Missing } from './levels'
import { levelProgress } from './records'

/** Level, rights and points, which are stored with the user. */
export function useMember() {
  const user = useUser()
  const upgradeNeedCond = (level: MemberLevel | undefined, kind: 'integral' | 'consume') =>
    levelProgress(user.member, user.memberLevelRules, level, kind)

  return {
    getMemberRightsByLevel: (level?: MemberLevel) =>
      level ? user.memberRights.filter(right => right.memberLevel.includes(level)) : [],
    upgradeNeedCond,
    missingFor: (level: MemberLevel): Missing => ({
      growth: upgradeNeedCond(level, 'integral')?.need,
      purchases: upgradeNeedCond(level, 'consume')?.need,
    }),

    async getMemberRules() {
      user.memberLevelRules = await fetchMemberRules()
    },
    async getMemberRights() {
      user.memberRights = await fetchMemberRights()
    },
    async markLevelAnnounced() {
      await hideMemberPopup()
      user.merge({ base: {}, member: { isAlert: false } })
    },
    async getMilestonesInfo() {
      const { milestonesList, ...points } = await fetchMilestonesInfo()
      user.merge({ base: {}, member: points })
      user.milestonesList = milestonesList
    },
  }
}
