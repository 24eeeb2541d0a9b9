import { range } from 'es-toolkit'
import { box, dot, inked, line, pickBy, shape } from './ink'
import { fontFamily } from './title'

const BLUE = { ground: '#eef6ef', ink: '#218231', soft: '#cbe8cf' }
const GOLD = { ground: '#f3f2ec', ink: '#6e624e', soft: '#e0d8c6' }
type Colours = typeof BLUE

const write = (text: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" font-family="${fontFamily}" font-size="${size}" ${more}>${text}</text>`

/** A heading over numbered points. "精修~每一张都由修图师手工完成" is a point with its explanation. */
function drawSheet({ ground, ink, soft }: Colours, heading: string, ...points: string[]) {
  const height = 190 + 150 * points.length
  const rows = points.map((point, index) => {
    const [name, text] = point.split('~')
    const top = 150 + 150 * index
    return (
      box(40, top, 670, 130, '#fff', 20) +
      inked(3, dot(110, top + 65, 32, soft)) +
      write(String(index + 1), 110, top + 76, 30, 'font-weight="700" text-anchor="middle"') +
      write(name, 170, top + 56, 30, 'font-weight="700"') +
      write(text, 170, top + 98, 25, 'fill="#45454d"')
    )
  })
  const title = write(heading, 44, 100, 40, `font-weight="700" fill="${ink}"`)
  return { width: 750, height, content: box(0, 0, 750, height, ground) + title + rows.join('') }
}

/** A city at dusk with lit windows. */
function drawSkyline({ ground, ink, soft }: Colours, brand: string) {
  const houses = [150, 240, 190, 310, 210, 270, 160].map((tall, index) => {
    const [x, y] = [48 + index * 72, 460 - tall]
    const windows = range(Math.floor((tall - 30) / 42) * 2).map(at => {
      const light = pickBy(`${at * 7}${index}`, ['#ffd666', '#ffd666', '#fff'])
      return box(x + 14 + (at % 2) * 28, y + 20 + Math.floor(at / 2) * 42, 16, 22, light, 3)
    })
    return inked(4, box(x, y, 72, tall, index % 2 ? soft : '#fff', 4)) + inked(2, ...windows)
  })
  const content =
    box(0, 0, 600, 720, ground) +
    inked(4, dot(480, 104, 38, '#ffd666'), line('M300 150v-50M24 460h552')) +
    houses.join('') +
    write('谢谢你点亮这座城市', 300, 560, 42, `font-weight="700" text-anchor="middle" fill="${ink}"`) +
    write(`${brand}会尽快来到你身边`, 300, 620, 27, 'text-anchor="middle" fill="#45454d"')
  return { width: 600, height: 720, content }
}

/** The outline of a portrait in a square. */
const bust = (x: number, y: number, size: number, fill: string) =>
  `<g transform="translate(${x} ${y}) scale(${size / 100})">` +
  `${shape('M20 100q0-34 30-34t30 34z', fill)}${dot(50, 42, 17, fill)}</g>`

/** A print with this many photos. */
function drawGrid(photos: number) {
  const columns = photos > 4 ? 3 : 2
  const step = 330 / columns
  const top = (400 - (step * photos) / columns) / 2
  const cells = range(photos).map(at => {
    const [x, y] = [40 + step * (at % columns), top + 5 + step * Math.floor(at / columns)]
    const backdrop = ['#d5e0da', '#f6d9c6', '#ddd5ec', '#f8e7b0', '#e2d8cc'][at % 5]
    return box(x, y, step - 10, step - 10, backdrop, 4) + bust(x, y, step - 10, '#fff')
  })
  return { width: 400, height: 400, content: box(0, 0, 400, 400, '#fff') + inked(2.5, ...cells) }
}

const drawPlaceholder = (size: number) => ({
  width: size,
  height: size,
  content: box(0, 0, size, size, '#f3f3f5') + bust(0, 0, size, '#dcdce0'),
})

const drawParcel = () => ({
  width: 80,
  height: 80,
  content: inked(
    4,
    box(14, 36, 52, 36, '#fff', 4),
    box(9, 24, 62, 14, BLUE.soft, 4),
    line('M40 24v48M40 24C20 24 22 2 34 12zM40 24c20 0 18-22 6-12z'),
  ),
})

const PICTURES = {
  blue_service: () =>
    drawSheet(
      BLUE,
      '每一次拍摄，都有这些',
      '一对一妆发~先聊一聊想要的样子，再动手',
      '当场选片~看到满意的那一张再走',
      '手工精修~像你自己，只是状态最好的那天',
    ),
  gold_service: () =>
    drawSheet(
      GOLD,
      '大师只为你留出的时间',
      '拍前沟通~摄影师提前和你商量光线与服装',
      '独立影棚~整个下午只接待你一位',
      '收藏级成片~逐张手工精修，艺术纸输出',
    ),
  visit: () =>
    drawSheet(BLUE, '到店之后', '妆发~约 30 分钟', '拍摄~约 40 分钟', '选片~精修后的照片三天内送到手机里'),
  styles: () =>
    drawSheet(
      BLUE,
      '怎么选风格',
      '用于简历和工牌~选干净的背景，拍到肩部',
      '用于主页和演讲~选自然的光线，拍到半身',
    ),
  styling: () =>
    drawSheet(BLUE, '造型包含什么', '妆发造型~按人数计价，最多四位', '服装~按人数计价，到店试穿'),
  'half-length': () =>
    drawSheet(BLUE, '半身照需要大影棚', '先问门店~不是每一家都有', '再约时间~我们会为你留好场地'),
  blue_light: () => drawSkyline(BLUE, '青禾映'),
  gold_light: () => drawSkyline(GOLD, '青禾映大师'),
  packgesRcommend: drawParcel,
}

/** The pictures of the older product page and its picker. */
export function drawOlderProductPicture(folder: string, name: string) {
  if (folder === 'placeholder' && name.startsWith('lazyload-square'))
    return drawPlaceholder(name.endsWith('-big') ? 750 : 200)
  if (folder !== 'product') return
  if (/^grid-[469]$/.test(name)) return drawGrid(Number(name.at(-1)))
  return Object.hasOwn(PICTURES, name) && PICTURES[name as keyof typeof PICTURES]()
}
