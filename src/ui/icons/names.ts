import type common from './common'
import type others from './others'

export type IconName = keyof typeof common | keyof typeof others | `c-${string}`

/** Exceptions: coloured icons whose file name differs. */
const OTHER_FILES: Record<string, string> = {
  'c-love': 'activity-tag2',
  'c-lucky': 'newYear-tag',
  'c-p-account': 'profile-account',
  'c-p-avatar': 'touxiang',
  'c-p-birth': 'shengri',
  'c-p-email': 'youxiang',
  'c-p-gender': 'xingbie',
  'c-p-hobby': 'pianhao',
  'c-p-name': 'xingming',
  'c-p-phone': 'shouji',
  'c-p-profession': 'zhiye',
  'c-p-push': 'huiyuan',
  'c-p-use': 'gerenzhiyeguihua',
  'c-p-userinfo': 'profile-userinfo',
}

export const colourIconFile = (name: string) => `colorIcon/${OTHER_FILES[name] ?? name.slice(2)}.png`
