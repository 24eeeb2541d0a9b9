import { escape } from 'es-toolkit'

export const fontFamily = 'PingFang SC,Noto Sans CJK SC,Noto Sans SC,Microsoft YaHei,sans-serif'

/** "好好看看-现在的自己~形象照" is two lines and a smaller one, beside or above the people. */
export function drawTitle(title: string, width: number, height: number, onDark = false): string {
  const [heading, subtitle = ''] = title.split('~')
  const lines = heading.split('-')

  const flat = width > 2 * height
  const left = Math.round(width * 0.055)
  const room = flat ? width * 0.4 : width - 2 * left
  const fullSize = flat ? height * 0.165 : Math.min(width, height) * 0.085
  const size = Math.min(fullSize, room / Math.max(...lines.map(widthInEms)))
  const smallSize = Math.min(fullSize * (flat ? 0.6 : 0.42), room / widthInEms(subtitle))

  const lineHeight = size * 1.25
  const headingHeight = lineHeight * lines.length
  const subtitleHeight = subtitle ? smallSize * 1.6 : 0
  const top = flat ? (height - headingHeight - subtitleHeight) / 2 : height * 0.15

  const write = (text: string, baseline: number, style: string) =>
    `<text x="${left}" y="${Math.round(baseline)}" ${style}>${escape(text)}</text>`
  const bold = `font-size="${Math.round(size)}" font-weight="700"`
  const quiet = `font-size="${Math.round(smallSize)}" opacity=".75"`
  return (
    `<g font-family="${fontFamily}" fill="${onDark ? '#fff' : '#000'}">` +
    lines.map((text, index) => write(text, top + lineHeight * (index + 0.8), bold)).join('') +
    (subtitle && write(subtitle, top + headingHeight + subtitleHeight * 0.8, quiet)) +
    '</g>'
  )
}

/** Chinese characters are square, Latin letters about half as wide. */
function widthInEms(text: string): number {
  return [...text].reduce((width, letter) => width + (letter > '\u2e80' ? 1 : 0.58), 0)
}
