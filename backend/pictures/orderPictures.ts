import { icons } from '@iconify-json/lucide'
import { range } from 'es-toolkit'
import { encode } from 'uqr'
import { box, dot, inked, line, shape, wash } from './ink'
import { framedScene } from './scene'
import { fontFamily } from './title'

// Pictures of the order pages that are not photos.

const picture = (width: number, height: number, ...parts: string[]) => ({
  width,
  height,
  content: parts.join(''),
})
type Picture = ReturnType<typeof picture>

const write = (x: number, y: number, size: number, text: string, style = '') =>
  `<text x="${x}" y="${y}" font-family="${fontFamily}" font-size="${size}" ${style}>${text}</text>`
const MIDDLE = 'text-anchor="middle"'
const BOLD = 'font-weight="700"'
const QUIET = 'fill="#6f6f78"'

const glyph = (name: string, x: number, y: number, size: number, colour = '#000') =>
  `<g transform="translate(${x} ${y}) scale(${size / 24})" color="${colour}">${icons.icons[name].body.replaceAll('stroke-width="2"', 'stroke-width="1.4"')}</g>`

/** A picture that tells where to do something that the app cannot do. */
const elsewhere = (icon: string, first: string, second: string) =>
  picture(
    440,
    248,
    wash(0.9, box(0, 0, 440, 248, '#111', 24)),
    glyph(icon, 184, 32, 72, '#fff'),
    write(220, 158, 28, first, `${MIDDLE} fill="#fff"`),
    write(220, 202, 28, second, `${MIDDLE} ${BOLD} fill="#fff"`),
  )

function qrCode(text: string) {
  const { data, size } = encode(text, { border: 3 })
  const cells = data.flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : '')))
  const code = `<path transform="scale(${472 / size})" shape-rendering="crispEdges" d="${cells.join('')}"/>`
  return picture(472, 472, box(0, 0, 472, 472, '#fff'), code)
}

type Note = [icon: string, heading: string, text: string]

/** A long picture: heading, optional photo, and notes. */
function sheet(title: string, notes: Note[], photo?: [backdrop: string, ...people: string[]]) {
  const top = photo ? 560 : 140
  const [backdrop = '', ...people] = photo ?? []
  const rows = notes.map(([icon, heading, text], index) => {
    const y = top + index * 144
    return (
      dot(96, y + 58, 28, '#d3f3d1') +
      glyph(icon, 48, y + 12, 68) +
      write(156, y + 42, 30, heading, BOLD) +
      write(156, y + 86, 26, text, QUIET)
    )
  })
  const height = top + notes.length * 144 + 24
  return picture(
    750,
    height,
    box(0, 0, 750, height, '#fff'),
    write(32, 92, 40, title, BOLD),
    photo ? framedScene({ backdrop, people, shape: 'tile' }, 32, 136, 686, 380) : '',
    ...rows,
  )
}

/** Length of a degree of latitude relative to longitude, in 杭州. */
const STRETCH = 1.15
const MAP = { width: 1372, height: 760, degrees: 0.02 }

/** A map that repeats the same few streets and a lake around "120.16,30.25". The app adds the marker. */
function streets(around: string) {
  const [lng, lat] = around.split(',').map(degrees => (Number(degrees) || 0) / MAP.degrees)
  const offset = (turns: number, length: number) => -Math.round((turns - Math.floor(turns)) * length)
  const left = offset(lng, MAP.width)
  const top = offset((-lat * STRETCH * MAP.width) / MAP.height, MAP.height)
  return picture(
    MAP.width,
    MAP.height,
    ...[0, MAP.width].flatMap(x =>
      [0, MAP.height].map(y => `<g transform="translate(${left + x} ${top + y})">${BLOCK}</g>`),
    ),
  )
}
/** Its streets end where those of the next block begin. */
const BLOCK = [
  box(0, 0, 1372, 760, '#f1f3f0'),
  box(900, 80, 230, 170, '#dcefd8', 24),
  `<g fill="none" stroke="#fff">`,
  ...range(6).map(at =>
    line(
      `M${at * 229 + 100} 0c-50 253 50 507 0 760M0 ${50 + at * 127}c457-60 915 60 1372 0`,
      `stroke-width="${at === 2 ? 36 : 12}"`,
    ),
  ),
  '</g>',
  shape('M40 470c90-110 280-70 330 50s-30 190-150 180S-30 560 40 470z', '#d5e7f4'),
].join('')

const spark = (size: number, fill: string) =>
  picture(
    size,
    size,
    `<g transform="scale(${size / 48})">`,
    inked(2.5, shape('M24 3c2 13 8 19 21 21-13 2-19 8-21 21-2-13-8-19-21-21 13-2 19-8 21-21z', fill)),
    '</g>',
  )
const ring = (width: number, height: number, fill: string) =>
  picture(width, height, inked(2.5, dot(width / 2, height / 2, height / 3, fill)))

const retoucherAtWork = () =>
  picture(
    750,
    476,
    wash(1, '<ellipse cx="375" cy="440" rx="290" ry="18" fill="#f1f1f1"/>'),
    inked(
      5,
      shape('M345 370h60l12 62h-84z', '#fff'),
      line('M300 434h150'),
      box(175, 96, 400, 280, '#000', 20),
    ),
    framedScene({ backdrop: 'peach', people: ['xiaotang'], shape: 'wide' }, 191, 112, 300, 248),
    box(491, 112, 68, 248, '#fff'),
    inked(
      3,
      ...range(4).map(
        at => line(`M503 ${150 + at * 56}h44`) + dot(512 + ((at * 19) % 30), 150 + at * 56, 7, '#cbf5cb'),
      ),
    ),
    inked(
      5,
      shape('M590 372h64l-6 60h-52z', '#fff'),
      line('M654 384c28 0 26 32-4 32M610 352c-8-12 8-16 0-28M634 352c-8-12 8-16 0-28'),
    ),
  )

// prettier-ignore
const PICTURES: Record<string, () => Picture> = {
  h5_wx_common: () => elsewhere('message-circle', '这里暂不支持', '请前往青禾映微信小程序操作'),
  wx_mt_reserve: () => elsewhere('calendar-clock', '这是美团订单', '请前往美团修改预约'),
  wx_mt_refund: () => elsewhere('undo-2', '这是美团订单', '请前往美团申请退款'),
  wx_xhs_pay: () => elsewhere('wallet', '这是小红书订单', '请前往小红书支付'),

  'store-group': () => qrCode('青禾映门店的微信群'),

  'refund-tip3': () => picture(600, 250, box(0, 0, 600, 250, '#fff', 24),
    write(40, 66, 28, '原路退回', BOLD), write(40, 106, 24, '现金退回原支付方，礼品卡部分退回礼品卡', QUIET),
    write(40, 168, 28, '退款到礼品卡账户', BOLD), write(40, 208, 24, '立即到账，下次拍摄可以直接抵扣', QUIET)),

  order_look_appointInfo2: () => sheet('到店须知', [
    ['clock', '请提前十分钟到店', '在前台报手机号签到，就可以开始化妆'],
    ['hourglass', '留出两个小时', '化妆、拍摄和选片都不用赶'],
    ['calendar-clock', '来不了请先改期', '拍摄前一天可以在订单里修改预约'],
  ]),
  'reminder/eve': () => sheet('拍摄前一天', [
    ['moon', '早点休息', '睡前少喝水，第二天不容易浮肿'],
    ['droplets', '洗好头发', '吹干就好，不要用发胶和精油'],
    ['scissors', '修一修', '男士请刮胡子，刘海不要遮住眉毛'],
  ], ['lilac', 'hua']),
  'reminder/bring': () => sheet('记得带上', [
    ['glasses', '隐形眼镜', '正规证件照不能戴美瞳和有色眼镜'],
    ['gem', '喜欢的小物件', '耳饰、帽子或一本书，都可以入镜'],
  ], ['sunny', 'fei', 'qing']),
  'reminder/makeUp': () => sheet('妆容交给我们', [
    ['sparkles', '素颜来就好', '只做基础护肤，化妆师会从底妆开始'],
    ['image', '带一张参考图', '想要什么感觉，看图最容易说清楚'],
    ['shield-check', '容易过敏请先说', '也可以用您自己带来的化妆品'],
  ], ['blush', 'wan']),
  'reminder/clothes': () => sheet('穿什么', [
    ['shirt', '浅色内搭', '换上门店的衬衫也不会透出来'],
    ['users-round', '合影选相近的颜色', '少一些大图案，照片更耐看'],
  ], ['cool', 'xiaotang', 'hao']),
  'reminder/visit': () => sheet('到店以后', [
    ['clipboard-check', '签到', '在前台报手机号'],
    ['brush', '化妆和换衣', '大约四十分钟'],
    ['camera', '拍摄和选片', '摄影师会照着您选的动作来引导'],
    ['wand-sparkles', '修图和看片', '修好以后，在订单里预约看片'],
  ], ['taupe', 'jia']),

  'photodeal-1': () => ring(42, 42, '#f2d282'),
  'photodeal-2': () => picture(290, 204,
    inked(4, box(30, 62, 230, 138, '#fff', 12), line('M156 104h80M156 132h80M156 160h48')),
    framedScene({ backdrop: 'lilac', people: ['hua'], shape: 'portrait' }, 44, 76, 92, 110)),
  'photodeal-3': () => spark(70, '#cbf5cb'),
  'photodeal-4': () => ring(36, 36, '#e8b7b0'),
  'photodeal-5': () => spark(48, '#f2d282'),
  'photodeal-6': retoucherAtWork,
  'photodeal-7': () => picture(52, 46, inked(2.5, shape('M26 6l20 34H6z', '#c3b6df'))),
  'photodeal-8': () => ring(54, 40, '#cbf5cb'),
  'photodeal-9': () => picture(438, 274, inked(3, line('M6 236c110 50 210 30 250-60S330 10 432 14', 'stroke="#b9b9b9" stroke-dasharray="4 12"'))),
  'photodeal-10': () => picture(35, 25, inked(3, line('M17.5 3v19M8 12.5h19'))),
  'photodeal-plant': () => picture(125, 74, inked(4, shape('M5 12l115 20-92 37 10-30z', '#fff'), line('M38 39l82-7'))),
}

export function drawOrderPicture(folder: string, name: string) {
  if (name === 'streets') return streets(folder)
  const known = [`${folder}/${name}`, name].find(key => Object.hasOwn(PICTURES, key))
  return known ? PICTURES[known]() : undefined
}
