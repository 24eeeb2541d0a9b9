import { escape } from 'es-toolkit'
import { box, dot, inked, line } from './ink'
import type { Picture } from './steps'
import { fontFamily } from './title'

/** The path of an invoice's files without their ending. It contains everything that is written on them. */
export const invoicePath = ({ name, money, date }: { name: string; money: number; date: string }) =>
  `/invoice/${date.slice(0, 10)}/${money.toFixed(2)}/${Buffer.from(name).toString('base64url')}`

const words = (text: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" font-family="${fontFamily}" font-size="${size}" ${more}>${escape(text)}</text>`

function drawInvoice(name: string, money: string, date: string): Picture {
  const rows = [
    ['购买方', name],
    ['项目名称', '摄影服务费'],
    ['价税合计', `¥${money}`],
    ['销售方', '青禾映照相馆'],
  ].map(
    ([label, value], row) => words(label, 90, 275 + row * 110, 30) + words(value, 290, 275 + row * 110, 28),
  )
  return {
    width: 1200,
    height: 760,
    content:
      box(0, 0, 1200, 760, '#fff') +
      words('电子发票（普通发票）', 600, 110, 52, 'text-anchor="middle" font-weight="700"') +
      words(`开票日期：${date}`, 1140, 185, 26, 'text-anchor="end"') +
      inked(3, box(60, 210, 1080, 440, '#fff'), line('M60 320h1080M60 430h1080M60 540h1080M260 210v440')) +
      rows.join('') +
      words('样张 · 不可报销', 600, 720, 40, 'text-anchor="middle" font-weight="700" fill="#e63b3c"'),
  }
}

const drawTips = (): Picture => ({
  width: 80,
  height: 80,
  content: inked(5, dot(40, 40, 34, '#cbf5cb'), line('M40 38v20M40 24v1')),
})

export function drawInvoicePicture(path: string) {
  if (path.endsWith('/invoice/tips.png')) return drawTips()
  const [, date, money, name] = path.match(/\/invoice\/([\d-]+)\/([\d.]+)\/([\w-]+)\.\w+$/) ?? []
  return name ? drawInvoice(Buffer.from(name, 'base64url').toString(), money, date) : undefined
}
