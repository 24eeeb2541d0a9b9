import { icons } from '@iconify-json/lucide'

/** Row icons: a line drawing on a spot of colour. */
const glyphs = new Map([
  ['activity-tag2', 'heart'],
  ['cc-logo', 'sprout'],
  ['cc-warn', 'triangle-exclamation-point'],
  ['closeuser', 'user-round-x'],
  ['gerenzhiyeguihua', 'route'],
  ['huiyuan', 'bell'],
  ['huiyuandengji', 'crown'],
  ['newYear-tag', 'party-popper'],
  ['pianhao', 'heart'],
  ['pintuan', 'users-round'],
  ['profile-account', 'shield-check'],
  ['profile-certificate', 'file-badge'],
  ['profile-cut', 'crop'],
  ['profile-feedback', 'message-square-text'],
  ['profile-invoice', 'receipt-text'],
  ['profile-market', 'store'],
  ['profile-more', 'layout-grid'],
  ['profile-password', 'lock-keyhole'],
  ['profile-setting', 'settings'],
  ['profile-userinfo', 'id-card'],
  ['shengri', 'cake'],
  ['shouji', 'smartphone'],
  ['touxiang', 'circle-user-round'],
  ['xianshi', 'clock'],
  ['xingbie', 'venus-and-mars'],
  ['xingming', 'signature'],
  ['xuesheng', 'graduation-cap'],
  ['youxiang', 'mail'],
  ['zhiye', 'briefcase-business'],
  ['zhongpai', 'camera'],
])

/** Round marks: glyph, its colour, and the circle's colour. */
const marks = new Map([
  ['checked', ['check', '#fff', '#48ce55']],
  ['date-checked', ['check', '#fff', '#48ce55']],
  ['date-checked-2', ['check', '#fff', '#48ce55']],
  ['disable-check', ['check', '#fff', '#dcdce0']],
  ['white-black-selected', ['check', '#fff', '#000']],
  ['tips', ['info', '#51442e', '#e0ddd8']],
  ['tips-white', ['info', '#fff', 'none']],
])

export function drawColourIcon(name: string) {
  const mark = marks.get(name)
  const icon = glyphs.get(name)
  const content = mark
    ? `<circle cx="12" cy="12" r="11" fill="${mark[2]}"/>${glyph(mark[0], mark[1], 'translate(4.2 4.2) scale(.65)')}`
    : icon &&
      `<circle cx="15" cy="15" r="8" fill="#d3f3d1"/>${glyph(icon, '#000', 'translate(1.2 1.2) scale(.9)')}`
  if (content) return { width: 96, height: 96, content: `<g transform="scale(4)">${content}</g>` }
}

/** A line drawing of 24 × 24. Use a thinner line when it is much enlarged. */
export function glyph(name: string, colour: string, transform: string, lineWidth = 2) {
  if (!Object.hasOwn(icons.icons, name)) throw new Error(`There is no icon "${name}".`)
  const { body } = icons.icons[name]
  return `<g transform="${transform}" color="${colour}">${body.replaceAll('stroke-width="2"', `stroke-width="${lineWidth}"`)}</g>`
}
