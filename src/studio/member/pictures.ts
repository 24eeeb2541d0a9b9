import { settings } from '@/core/settings'
import type { Gender, MemberLevel } from '../user/records'

// Avatars: two boys and two girls per level.
const person = (level: MemberLevel, sex: Gender | '' | undefined, number: number) =>
  `${level}_${sex === 'male' ? 'boy' : 'girl'}_${number}.png`

export const levelFigure = (level: MemberLevel, sex: Gender | '' | undefined, number: number) =>
  `${settings.cdnRoot}/unwebp/${person(level, sex, number)}`

export const memberHead = (level: MemberLevel, sex: Gender | '' | undefined, number: number) =>
  `${settings.largeImageHost}/member/head_${person(level, sex, number)}`

/** The avatar of a level. */
export const levelHead = (level: MemberLevel) =>
  memberHead(level, level === 'v1' || level === 'v3' ? 'male' : 'female', 1)
