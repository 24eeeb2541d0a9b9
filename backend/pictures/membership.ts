import { escape } from 'es-toolkit'
import { LEVEL_LIST, LEVEL_MAP } from '../../src/studio/member/levels'
import { glyph } from './colourIcons'
import { box, dot, inked, line, shape, wash } from './ink'
import { drawMedal, drawMedalDecor, sparkle } from './medals'
import { drawBackdrop, drawScene, framedScene } from './scene'
import { fontFamily } from './title'

/** By level: colours, backdrop, and two boys and two girls as avatars. */
const LEVELS = [
  { pale: '#effbee', tone: '#b4ebb6', backdrop: 'cool', boy: ['hao', 'jiaming'], girl: ['fei', 'qing'] },
  { pale: '#fff5f3', tone: '#fbcac4', backdrop: 'blush', boy: ['jiaming', 'hao'], girl: ['xiaotang', 'yi'] },
  { pale: '#fff6ef', tone: '#fbc9a8', backdrop: 'peach', boy: ['hao', 'jiaming'], girl: ['hua', 'shan'] },
  { pale: '#f9f4fe', tone: '#dcc3f5', backdrop: 'lilac', boy: ['jiaming', 'hao'], girl: ['wenyu', 'wan'] },
]
const ANNOUNCEMENTS = ['', 'level-fan', 'level-insider', 'level-artist']

const text = (x: number, y: number, size: number, words: string, fill = '#000') =>
  `<text x="${x}" y="${y}" text-anchor="middle" font-family="${fontFamily}" font-size="${size}" font-weight="700" fill="${fill}" stroke="none">${escape(words)}</text>`

const picture = (width: number, height: number, ...parts: string[]) => ({
  width,
  height,
  content: parts.join(''),
})

/** A ticket of 440 by 260. */
const ticket = (fill: string) =>
  inked(
    5,
    shape(
      'M28 8h384q20 0 20 20v78a24 24 0 0 0 0 48v78q0 20-20 20H28q-20 0-20-20v-78a24 24 0 0 0 0-48V28q0-20 20-20z',
      fill,
    ),
  )

const onCircle = (name: string, spot: string) =>
  picture(
    280,
    280,
    dot(150, 156, 104, spot),
    glyph(name, '#000', 'translate(44 40) scale(8)', 0.8),
    sparkle(240, 44, 20, '#fc7d25'),
  )

const SMALL: Partial<Record<string, () => ReturnType<typeof picture>>> = {
  'default-avatar': () =>
    picture(
      240,
      240,
      box(0, 0, 240, 240, '#eef3ef'),
      inked(
        6,
        shape('M36 250c0-110 168-110 168 0z', '#fff'),
        dot(120, 102, 46, '#fff'),
        line('M104 116q16 14 32 0M104 94v4M136 94v4'),
      ),
    ),
  'change-tip': () =>
    picture(
      180,
      72,
      shape('M28 14h52l10-12 10 12h52a28 28 0 0 1 0 56H28a28 28 0 0 1 0-56z', '#16161a'),
      text(90, 51, 26, '换个形象', '#fff'),
    ),
  'prize-bg_sm': () => onCircle('gift', '#ffe9b0'),
  birthday: () => onCircle('cake', '#fbd2cd'),
  'business-coupon_bg': () => picture(440, 260, ticket('#ffe9b0')),
  'business-card_bg': () =>
    picture(
      440,
      260,
      inked(5, box(8, 8, 424, 244, '#bdeebd', 24), line('M330 8v244M8 190h424')),
      text(168, 120, 48, '礼品卡'),
    ),
  out_sell: () =>
    picture(
      200,
      200,
      `<g transform="rotate(-14 100 100)" stroke="#fff" stroke-width="4">${dot(100, 100, 94, 'none')}${dot(100, 100, 82, 'none')}${text(100, 116, 44, '已抢光', '#fff')}</g>`,
    ),
}

function drawLevelPerson(isHead: boolean, level: number, sex: 'boy' | 'girl', number: number) {
  const { backdrop, [sex]: seeds } = LEVELS[level]
  return drawScene({
    backdrop: isHead ? backdrop : 'none',
    people: [seeds[number]],
    shape: isHead ? 'avatar' : 'square',
  })
}

function drawCardBackground(level: number) {
  const { pale, tone } = LEVELS[level]
  return picture(
    750,
    470,
    `<linearGradient id="card" x2="1" y2="1"><stop stop-color="${pale}"/><stop offset="1" stop-color="${tone}"/></linearGradient>`,
    box(0, 0, 750, 470, 'url(#card)'),
    wash(0.45, dot(590, 320, 190, '#fff')),
    sparkle(700, 96, 18, '#fff'),
  )
}

function drawAnnouncement(level: number) {
  const { pale, tone, girl, boy } = LEVELS[level]
  return picture(
    690,
    780,
    box(35, 0, 620, 780, pale, 24),
    dot(345, 540, 200, tone),
    framedScene({ backdrop: 'none', people: [girl[0], boy[0]], shape: 'square' }, 75, 240, 540, 540),
    text(345, 100, 32, '恭喜你成为', '#45454d'),
    text(345, 200, 84, LEVEL_MAP[LEVEL_LIST[level]]),
    sparkle(150, 168, 24, '#fc7d25'),
    sparkle(540, 168, 24, '#fc7d25'),
  )
}

/** "¥30~形象照" on a ticket. */
function drawVoucher(backdrop: string, words: string) {
  const [worth, purpose = ''] = words.split('~')
  const face = ticket('#fff') + text(220, 140, 92, worth) + text(220, 204, 32, purpose, '#45454d')
  return picture(
    1000,
    1000,
    drawBackdrop(backdrop, 1000, 1000),
    `<g transform="rotate(-5 500 500) translate(148 292) scale(1.6)">${face}</g>`,
  )
}

/** The pictures of the profile tab, the points shop and the medals. */
export function drawMembership({ path, folder, name }: { path: string; folder: string; name: string }) {
  if (path.startsWith('/medal/')) return drawMedal(folder, name)
  if (path.startsWith('/voucher/')) return drawVoucher(folder, name)
  if (path.startsWith('/spot/')) return onCircle(name, `#${folder}`)
  if (folder === 'luckMarket')
    return picture(
      96,
      96,
      dot(48, 48, 46, '#ffe9b0'),
      glyph('clover', '#218231', 'translate(18 18) scale(2.5)'),
    )

  const [, head, level, sex, number] = name.match(/^(head_)?v([1-4])_(boy|girl)_([12])$/) ?? []
  if (level) return drawLevelPerson(!!head, Number(level) - 1, sex as 'boy' | 'girl', Number(number) - 1)
  if (/^bg-mask_[0-3]$/.test(name)) return drawCardBackground(Number(name.at(-1)))
  if (ANNOUNCEMENTS.indexOf(name) > 0) return drawAnnouncement(ANNOUNCEMENTS.indexOf(name))
  if (['profile', 'business', 'milestone'].includes(folder)) return SMALL[name]?.() ?? drawMedalDecor(name)
}
