import { fontFamily } from './title'

const INK = '#16161a'
const QUIET = '#6f6f78'
const GREEN = '#48ce55'

const text = (words: string, x: number, y: number, size: number, more = `fill="${INK}"`) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="${fontFamily}" ${more}>${words}</text>`
const CENTRED = 'text-anchor="middle" font-weight="600"'

const STAMPS: Record<string, [string, string]> = {
  common_coupon_guoqi: ['已过期', QUIET],
  common_coupon_used: ['已使用', QUIET],
  common_coupon_zuofei: ['已作废', QUIET],
  common_coupon_choosed: ['已选择', '#218231'],
}

const stamp = ([words, colour]: [string, string]) => ({
  width: 200,
  height: 200,
  content:
    `<g transform="rotate(-18 100 100)"><g fill="none" stroke="${colour}"><circle cx="100" cy="100" r="92" stroke-width="5"/>` +
    `<circle cx="100" cy="100" r="78" stroke-width="2" stroke-dasharray="3 7"/></g>` +
    `${text(words, 100, 114, 40, `${CENTRED} fill="${colour}"`)}</g>`,
})

/** A sheet with numbered steps, each a heading and a line. */
const sheet = (title: string, steps: [string, string][]) => ({
  width: 750,
  height: 150 + steps.length * 160,
  content:
    `<rect width="100%" height="100%" fill="#fff"/>${text(title, 48, 84, 42, 'font-weight="600"')}` +
    steps
      .map(([heading, line], index) => {
        const y = 190 + index * 160
        const link = index
          ? `<path d="M78 ${y - 118}v76" stroke="#cbf5cb" stroke-width="4" stroke-linecap="round"/>`
          : ''
        return (
          `${link}<circle cx="78" cy="${y}" r="30" fill="#cbf5cb"/>${text(String(index + 1), 78, y + 11, 30, CENTRED)}` +
          text(heading, 136, y + 10, 30, 'font-weight="600"') +
          text(line, 136, y + 56, 25, `fill="${QUIET}"`)
        )
      })
      .join(''),
})

const payHelp = (where: string) =>
  sheet('怎样付款', [
    ['找到未付款的订单', `打开${where}，它排在最前面`],
    ['在 30 分钟内去支付', '超过时间，订单会关闭，时间会让给别人'],
    ['选择微信或支付宝', '付款后回到这里，就能看到预约'],
  ])

const question = {
  width: 48,
  height: 48,
  content: `<circle cx="24" cy="24" r="20" fill="none" stroke="${QUIET}" stroke-width="3"/>${text('?', 24, 34, 28, `${CENTRED} fill="${QUIET}"`)}`,
}

const giftCoupon = {
  width: 640,
  height: 400,
  content:
    `<g transform="rotate(-5 320 200)"><path d="M90 80h460a20 20 0 0 1 20 20v70a30 30 0 0 0 0 60v70a20 20 0 0 1-20 20H90a20 20 0 0 1-20-20v-70a30 30 0 0 0 0-60v-70a20 20 0 0 1 20-20z" fill="#f0fff0" stroke="${INK}" stroke-width="5"/>` +
    `<path d="M440 100v200" stroke="${GREEN}" stroke-width="4" stroke-dasharray="4 14" stroke-linecap="round"/>` +
    `${text('送给你', 270, 222, 68, CENTRED)}${text('券', 490, 216, 44, `${CENTRED} fill="#218231"`)}</g>`,
}

/** An imitation of a QR code; it cannot be scanned. */
function groupCode() {
  const corner = (x: number, y: number) =>
    `<rect x="${x + 0.5}" y="${y + 0.5}" width="6" height="6" fill="none" stroke="${INK}"/><rect x="${x + 2}" y="${y + 2}" width="3" height="3"/>`
  const dots = Array.from({ length: 21 * 21 }, (_, index) => {
    const [x, y] = [index % 21, Math.floor(index / 21)]
    const isInCorner = (x < 8 && (y < 8 || y > 12)) || (x > 12 && y < 8)
    return !isInCorner && Math.sin(index * index) > 0 ? `M${x} ${y}h1v1h-1z` : ''
  })
  return {
    width: 250,
    height: 250,
    content: `<rect width="250" height="250" fill="#fff"/><g transform="translate(20 20) scale(10)" fill="${INK}">${corner(0, 0)}${corner(14, 0)}${corner(0, 14)}<path d="${dots.join('')}"/></g>`,
  }
}

export function drawCheckout(name: string) {
  if (Object.hasOwn(STAMPS, name)) return stamp(STAMPS[name])
  if (name === 'question-icon') return question
  if (name === 'activity_coupon') return giftCoupon
  if (name === 'store-group-code') return groupCode()
  if (name === 'payHelp') return payHelp('“订单”')
  if (name === 'familyPayHelp') return payHelp('家庭照相馆的“订单”')
  if (name === 'tindrashou_alipay')
    return sheet('这张券在家庭照相馆使用', [
      ['打开微信', '支付宝里还不能预约家庭照相馆'],
      ['找到“青禾映家庭”小程序', '用同一个手机号登录'],
      ['预约时选择这张券', '它已经在您的账户里'],
    ])
  if (name === 'reserve-tip')
    return sheet('预约须知', [
      ['提前十分钟到店', '来不及的话，请先给门店打个电话'],
      ['时间可以修改六次', '在订单里选择“修改预约”'],
      ['每一步都由您确认', '化妆、拍摄、修图，不满意请当场告诉我们'],
      ['只向青禾映付款', '不要转账给个人，也不要在二手平台交易'],
    ])
}
