import { chunk } from 'es-toolkit'
import { LEVEL_LIST, LEVEL_MAP } from '../../src/studio/member/levels'
import { LEVEL_RULES, RIGHTS } from '../data/membership'
import { REFUND_RULE } from '../data/refunds'
import { drawEmptyState } from './emptyStates'
import { box, dot, inked, line, shape } from './ink'
import { fontFamily } from './title'

/** `subject` picks one of the drawings of the empty states. */
type Sheet = [subject: string, heading: string, ...points: string[]]

const { refundChangeTime, refundRate, refundMaxMoney } = REFUND_RULE

const levelSheets = LEVEL_LIST.map((level, index): [string, Sheet] => {
  const { exp, consumeNum } = LEVEL_RULES[index]
  const rights = RIGHTS.flatMap(({ name, levels }) => (levels[level] ? `${name}：${levels[level]}` : []))
  const condition = exp ? `一年内消费 ${consumeNum} 次或成长值 ${exp} 可达` : '加入会员即是'
  return [`userMemberl${level}`, ['gift', `${LEVEL_MAP[level]}的权益`, condition, ...rights]]
})

const SHEETS = new Map<string, Sheet>([
  [
    'aboutAppointment_1',
    ['search', '第一步　选产品', '打开“全部产品”，按分类浏览', '也可以直接搜索想拍的照片'],
  ],
  [
    'aboutAppointment_2',
    ['clothes', '第二步　选规格', '在产品页选择背景、人数和服务', '想拍好几样，可以先加入购物车'],
  ],
  [
    'aboutAppointment_3',
    ['store', '第三步　选门店和时间', '先选日期，再看各门店的空位', '点一个时间，就选好了'],
  ],
  [
    'aboutAppointment_4',
    ['order', '第四步　提交并付款', '填写拍摄人，选择优惠券', '30 分钟内付款，预约即生效'],
  ],
  [
    'aboutCutPhoto',
    [
      'photo',
      '照片想再调整一下？',
      '看片时，直接告诉看片师哪里要改',
      '证件照换尺寸，用“裁剪照片”即可',
      '其他调整请备好订单号，致电客服',
    ],
  ],
  ['aboutShootingReady_1', ['clothes', '前一天', '早点休息，洗好头发', '门店备有服装，也可以自带']],
  [
    'aboutShootingReady_2',
    ['store', '拍摄当天', '按预约时间到店签到', '路线见订单上的“门店导航”', '更多建议见订单上的“拍前提醒”'],
  ],
  [
    'aboutRefund',
    [
      'order',
      '看离到店还有多久',
      `${refundChangeTime} 小时以上：全额退款`,
      `不足 ${refundChangeTime} 小时：收取 ${refundRate}%`,
      `费用最高 ${refundMaxMoney} 元`,
      '拍摄当天请联系门店或客服',
    ],
  ],
  [
    'aboutDownload',
    ['photo', '修图、看片、下载', '照片修好后，在订单上预约看片', '订单完成后，点“下载成片”'],
  ],
  ['aboutCoupon', ['coupon', '提交订单时选择', '优惠券都在“我的”里', '未付款的订单关闭后，券会退回']],
  ...levelSheets,
])

/** What a visit includes, by brand line. */
const SERVICES = new Map<string, Sheet[]>([
  [
    'store-service-detail-blue',
    [
      ['clothes', '化妆与服装', '化妆师按脸型和产品设计妆发', '门店备有服装，一客一消毒'],
      ['photo', '拍摄与选片', '摄影师全程引导表情和姿势', '当场选片，不满意可以重拍'],
      ['success', '修图与交付', '和看片师一起，修到满意为止', '成片在订单里随时下载'],
    ],
  ],
  [
    'store-service-detail-gold',
    [
      ['question', '拍前沟通', '专属顾问提前了解您的想法', '为您定下造型和拍摄方案'],
      ['clothes', '大师造型', '独立化妆间，资深造型师跟妆', '礼服和配饰任您挑选'],
      ['gift', '精修与装裱', '一对一看片，逐张精修', '成片冲印装裱后交到您手上'],
    ],
  ],
])

const LETTERS_IN_A_LINE = 22

const write = (text: string, x: number, y: number, style: string) =>
  `<text x="${x}" y="${y}" font-family="${fontFamily}" ${style}>${text}</text>`

function drawSheet([subject, heading, ...points]: Sheet) {
  const lines = points.flatMap(point =>
    chunk([...point], LETTERS_IN_A_LINE).map((letters, index) => ({
      text: letters.join(''),
      isFirst: !index,
    })),
  )
  const foot = 150 + lines.length * 56
  const height = foot + 330
  const content =
    box(0, 0, 750, height, '#fff') +
    write(heading, 48, 90, 'font-size="36" font-weight="700" fill="#16161a"') +
    lines
      .map(({ text, isFirst }, index) => {
        const y = 160 + index * 56
        return (
          (isFirst ? dot(56, y - 11, 6, '#48ce55') : '') + write(text, 80, y, 'font-size="30" fill="#45454d"')
        )
      })
      .join('') +
    `<g transform="translate(159 ${foot - 10}) scale(.9)">${drawEmptyState(subject).content}</g>`
  return { width: 750, height, content }
}

const column = (sheets: Sheet[]) =>
  sheets.map(drawSheet).reduce((above, { height, content }) => ({
    ...above,
    height: above.height + height,
    content: `${above.content}<g transform="translate(0 ${above.height})">${content}</g>`,
  }))

/** A phone with a new message. */
const drawPhone = () => ({
  width: 400,
  height: 400,
  content: inked(
    8,
    box(100, 30, 190, 340, '#fff', 32),
    line('M170 62h50M175 338h40'),
    shape('M190 110h150q24 0 24 24v70q0 24-24 24h-96l-36 32v-32h-18q-24 0-24-24v-70q0-24 24-24z', '#cbf5cb'),
    line('M206 152h118M206 188h70'),
  ),
})

export function drawHelpPicture(folder: string, name: string) {
  if (folder === 'user' && name === 'subscribe-phone') return drawPhone()
  const service = SERVICES.get(name)
  if (service) return column(service)
  const sheet = folder === 'customerService' && SHEETS.get(name)
  return sheet && drawSheet(sheet)
}
