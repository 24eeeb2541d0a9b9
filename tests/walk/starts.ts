import type { Chain } from '../../backend/data'
import { orderBy } from '../../backend/data/orderSeed'
import { tours } from '../../backend/pages/tours'

/** The start of a part of the walk. */
export interface Start {
  address: string
  /** The first taps by name, with a working network. */
  firstTaps?: RegExp[]
}

export interface Row {
  screen?: unknown
  routes?: readonly { alias: string; isOldTheme?: boolean }[]
}

export const SLOT = /^\d\d:\d\d$/
const DAY = /^\d{4}-\d\d-\d\d 周[一二](?! 已约满)/
const TAKE_A_TIME = [DAY, SLOT, /^我知道了$/]
const BOOK = [/^立即预约$/, /^确定$/, ...TAKE_A_TIME]

/** Starts near checkout, which random taps hardly ever reach. */
export const BOOKING_STARTS: Start[] = [
  { address: '/prodDetail/blue/1004', firstTaps: BOOK },
  { address: '/prodDetail/gold/2001', firstTaps: BOOK },
  { address: '/', firstTaps: [/^购物车/, /^全选$/, /^去预约$/, ...TAKE_A_TIME] },
  { address: '/reservation?ruleId=1', firstTaps: [DAY, SLOT, /^确认$/] },
]

/** Preferred buttons on the way to checkout. */
export const BOOKING_BUTTONS = new RegExp(
  `去支付|^(确认支付|继续支付|使用礼品卡支付|确认|我知道了|重新加载)$|${SLOT.source}`,
)

export const TABS: Start[] = [
  '/',
  '/home/allProdList',
  '/home/orderList',
  '/home/orderList',
  '/home/profile',
].map(address => ({ address }))

const EMPTY_WITHOUT_KEY = '/userAgreement'

/** All addresses without parameters, the links of the stand-in's front page, and pages of older orders. */
export function otherStarts(rows: Row[], chain: Chain): Start[] {
  const plain = rows
    .flatMap(({ routes = [] }) => routes.filter(route => !route.isOldTheme).slice(0, 1))
    .map(({ alias }) => alias.replace(/\/:\w+\?/g, ''))
    .filter(alias => !alias.includes(':') && alias !== EMPTY_WITHOUT_KEY)
  const fromFrontPage = tours
    .flatMap(tour => tour.rows(chain))
    .flatMap(({ link }) => link?.match(/^\/#(.*)/)?.[1] ?? [])
  const ofOrders = [
    '/repayment/{unpaid}',
    '/refund/{tomorrow, with a fee}',
    '/retailRefundList/{several goods}',
    '/retailTakeList/{several goods}',
    '/chooseClothes/{poses to choose}/blue',
    '/clothes/select/{poses to choose}',
    '/lookPhoto/appointment/{ready to view}',
    '/photoForDownload/{not rated}',
    '/photoForDownload/{nothing to ask, many photos}',
    '/snIndex/{complete}',
  ].map(address => address.replace(/\{(.*)\}/, (_, label) => orderBy(chain, label).orderNo))
  return [...new Set([...plain, ...fromFrontPage, ...ofOrders])].map(address => ({ address }))
}
