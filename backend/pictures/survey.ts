import { box, dot, inked, line, shape, wash } from './ink'
import { drawBackdrop, framedScene } from './scene'
import type { Picture } from './steps'
import { fontFamily } from './title'

const GREEN = '#48ce55'

/** A print beside a checklist. */
function drawInvitation() {
  const rows = [0, 1, 2].map(row => {
    const y = 250 + row * 90
    return (
      dot(420, y, 20, row < 2 ? GREEN : '#fff') +
      line(`M465 ${y}h${140 - row * 25}`) +
      (row < 2 ? line(`M410 ${y}l8 8 13-16`) : '')
    )
  })
  const print =
    inked(5, box(100, 170, 270, 350, '#fff', 6)) +
    framedScene({ backdrop: 'peach', people: ['xiaotang'], shape: 'portrait' }, 118, 188, 234, 280)
  const sheet = inked(5, box(360, 140, 290, 400, '#fff', 20), box(450, 118, 110, 48, '#000', 14), ...rows)
  return {
    width: 750,
    height: 660,
    content: `${drawBackdrop('cool', 750, 660)}<g transform="rotate(-7 235 345)">${print}</g>${sheet}`,
  }
}

const centred = (text: string, y: number, size: number) =>
  `<text x="240" y="${y}" text-anchor="middle" font-family="${fontFamily}" font-size="${size}" font-weight="700" fill="#16161a">${text}</text>`

const drawCoupon = () => ({
  width: 480,
  height: 250,
  content:
    inked(
      5,
      shape('M4 0v150a18 18 0 0 1 0 36v40q0 20 20 20h432q20 0 20-20v-40a18 18 0 0 1 0-36V0', '#cbf5cb'),
      line('M44 168h392', 'stroke-width="3" stroke-dasharray="6 12"'),
    ) +
    centred('¥10', 128, 96) +
    centred('优惠券', 218, 30),
})

const mark = (content: string) => ({ width: 80, height: 80, content })

const PICTURES = new Map<string, () => Picture>([
  ['bg-home', drawInvitation],
  ['coupon', drawCoupon],
  [
    'outline',
    () => ({
      width: 560,
      height: 48,
      content: inked(5, box(3, 3, 554, 42, '#fff', 21), box(28, 18, 504, 12, '#000', 6)),
    }),
  ],
  ['shadow', () => ({ width: 480, height: 20, content: wash(0.12, box(0, 0, 480, 20, '#000')) })],
  ['radio', () => mark(dot(40, 40, 40, '#c4c4cc') + dot(40, 40, 35, '#fff'))],
  ['radio-active', () => mark(dot(40, 40, 40, GREEN) + dot(40, 40, 15, '#fff'))],
])

export const drawSurveyPicture = (name: string) => PICTURES.get(name)?.()
