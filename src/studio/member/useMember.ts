import type { MemberLevel } from '../user/records'
import { useUser } from '../user/store'
import { fetchMemberRights, fetchMemberRules, fetchMilestonesInfo, hideMemberPopup } from './api'
import type { Missing } from './levels'
import { levelProgress } from './records'

/** Level, rights and points, which are stored with the user. */
export function useMember() {
  const user = useUser()
  const progressTo = (level: MemberLevel | undefined, kind: 'growth' | 'purchases') =>
    levelProgress(user.member, user.memberLevelRules, level, kind)

  return {
    getMemberRightsByLevel: (level?: MemberLevel) =>
      level ? user.memberRights.filter(right => right.memberLevel.includes(level)) : [],
    progressTo,
    missingFor: (level: MemberLevel): Missing => ({
      growth: progressTo(level, 'growth')?.need,
      purchases: progressTo(level, 'purchases')?.need,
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
    /** @unused */
    async getMilestonesInfo() {
      const { milestonesList, ...points } = await fetchMilestonesInfo()
      user.merge({ base: {}, member: points })
      user.milestonesList = milestonesList
    },
  }
}
