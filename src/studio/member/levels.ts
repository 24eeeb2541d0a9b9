import type { MemberLevel } from '../user/records'

/** In rising order. */
export const LEVEL_LIST: readonly MemberLevel[] = ['v1', 'v2', 'v3', 'v4']
export const TOP_LEVEL: MemberLevel = 'v4'

export const LEVEL_MAP: Record<MemberLevel, string> = {
  v1: '新鲜人',
  v2: '爱好者',
  v3: '圈内人',
  v4: '艺术家',
}

export const isLevel = (code?: string): code is MemberLevel => LEVEL_LIST.some(level => level === code)

/** Empty for a code that is no level. */
export const levelName = (code?: string) => (isLevel(code) ? LEVEL_MAP[code] : '')

export const nextLevel = (level: MemberLevel): MemberLevel | undefined =>
  LEVEL_LIST[LEVEL_LIST.indexOf(level) + 1]

/** Growth value and purchases that a level still asks for; unknown until the rules have come. */
export interface Missing {
  growth?: number
  purchases?: number
}

/**
 * "还需…成长值或…次消费升级至…" in pieces: every second one is a figure with its unit. Empty while the figures are
 * unknown.
 */
export const upgradeSentence = ({ growth, purchases }: Missing, goal: string) =>
  growth === undefined || purchases === undefined
    ? []
    : ['还需', `${growth}成长值`, '或', `${purchases}次消费`, `升级至${goal}`]

/** What the card of a level tells a member of their own level. */
export function levelTip(card: MemberLevel, own: MemberLevel, missing: Missing) {
  if (LEVEL_LIST.indexOf(card) < LEVEL_LIST.indexOf(own)) return '您已达到该等级'
  if (own === TOP_LEVEL) return '您已达到最高等级'
  return upgradeSentence(missing, card === own ? levelName(nextLevel(own)) : '此等级').join('')
}
