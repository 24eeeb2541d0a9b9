import { settings } from '@/core/settings'
import type { Gender, MemberLevel } from '../user/records'

/** There are two boys and two girls per level. */
const fileName = (level: MemberLevel, sex: Gender | '' | undefined, number: number) =>
  `${level}_${sex === 'male' ? 'boy' : 'girl'}_${number}.png`

export const levelFigure = (level: MemberLevel, sex: Gender | '' | undefined, number: number) =>
  `${settings.cdnRoot}/unwebp/${fileName(level, sex, number)}`

export const memberHead = (level: MemberLevel, sex: Gender | '' | undefined, number: number) =>
  `${settings.largeImageHost}/member/head_${fileName(level, sex, number)}`

/** The avatar of a level. */
export const levelHead = (level: MemberLevel) =>
  memberHead(level, level === 'v1' || level === 'v3' ? 'male' : 'female', 1)
