import type { MemberLevel } from '../user/records'

/** Ascending. */
export const LEVEL_LIST: readonly MemberLevel[] = ['v1', 'v2', 'v3', 'v4']
export const TOP_LEVEL: MemberLevel = 'v4'

export const LEVEL_MAP: Record<MemberLevel, string> = {
  v1: '新鲜人',
  v2: '爱好者',
  v3: '圈内人',
  v4: '艺术家',
}

export const isLevel = (code?: string): code is MemberLevel => LEVEL_LIST.some(level => level === code)

/** Empty for unknown codes. */
export const levelName = (code?: string) => (isLevel(code) ? LEVEL_MAP[code] : '')

export const nextLevel = (level: MemberLevel): MemberLevel | undefined =>
  LEVEL_LIST[LEVEL_LIST.indexOf(level) + 1]

/** Growth value and purchases missing for a level; undefined until the rules are loaded. */
export interface Missing {
  growth?: number
  purchases?: number
}

/**
 * "还需…成长值或…次消费升级至…" in parts; every second one is a number with its unit. Empty while the numbers are
 * unknown.
 */
export const upgradeSentence = ({ growth, purchases }: Missing, goal: string) =>
  growth === undefined || purchases === undefined
    ? []
    : ['还需', `${growth}成长值`, '或', `${purchases}次消费`, `升级至${goal}`]

/** The note on a level's card. */
export function levelTip(card: MemberLevel, own: MemberLevel, missing: Missing) {
  if (LEVEL_LIST.indexOf(card) < LEVEL_LIST.indexOf(own)) return '您已达到该等级'
  if (own === TOP_LEVEL) return '您已达到最高等级'
  return upgradeSentence(missing, card === own ? levelName(nextLevel(own)) : '此等级').join('')
}
