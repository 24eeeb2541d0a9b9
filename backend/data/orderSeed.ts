import { sumBy } from 'es-toolkit'
import { beijingClock } from '../../src/core/time'
import type { ActivityReply } from '../../src/studio/order/activities'
import type { Draft, Order, RetailOrder } from './orders'
import { article, PICTURES, scene } from './pictures'
import { poseAt } from './poses'
import { DAY, dayAt, MINUTE, timeText } from './times'

export function orderBy({ orders }: { orders: Order[] }, label: string) {
  const order = orders.find(order => order.label === label)
  if (!order) throw new Error(`No order has the label "${label}".`)
  return order
}

/** Orders of 林小满 that cover every button and state of an order card. */
export const ordersInEveryState = (now: number): Draft[] => [
  ...unpaidOrders(now),
  ...waitingOrders(now),
  ...ordersWithGoods(now),
  ...ordersInWork(now),
  ...endedOrders(now),
  ...ordersForCustomerService(now),
  draft(now, 'invoice needs an e-mail address', { storeId: 120, created: now - 45 * DAY }),
]

/** Older than her first unpaid and first waiting order, so that the home page shows those two. */
const draft = (now: number, label: string, more: Partial<Draft>): Draft => ({
  label,
  userId: 1,
  storeId: 103,
  status: 'wait_shooting',
  created: now - 2 * DAY,
  reserved: dayAt(now, 6, 14),
  skuIds: [100201],
  ...more,
})

const GOLD = { storeId: 106, skuIds: [200102] }
const FAMILY = { storeId: 107, skuIds: [300201], people: 3 }

function unpaidOrders(now: number) {
  const made = (minutesAgo: number, label: string, more: Partial<Draft> = {}) =>
    draft(now, label, { status: 'submitted', created: now - minutesAgo * MINUTE, ...more })
  return [
    made(4, 'unpaid at the desk', { madeAtDesk: true, skuIds: [100301], people: 2 }),
    made(5, 'unpaid from xhs', { channel: 'xhs', platform: 'xhs', skuIds: [100702] }),
    made(6, 'unpaid from wx_live', { platform: 'wx_live', skuIds: [100502] }),
    made(45, 'run out'),
  ]
}

const waitingOrders = (now: number) => [
  draft(now, 'poses to choose', { skuIds: [100801, 100701], people: 2, reserved: dayAt(now, 3, 14) }),
  draft(now, 'poses saved, gold line', {
    ...GOLD,
    poses: [
      {
        productId: 200102,
        productName: '大师肖像-彩色',
        productPose: [0, 3].map(at => poseAt(200102, 1, at)),
      },
    ],
  }),
  draft(now, 'today', { reserved: dayAt(now, 0, 14), skuIds: [100103] }),
  draft(now, 'tomorrow, with a fee', {
    reserved: dayAt(now, 1, Math.min(parseInt(beijingClock(now)), 10)),
    skuIds: [100701],
  }),
  draft(now, 'family line', FAMILY),
  draft(now, 'Meituan', { channel: 'meituan_online', skuIds: [100501] }),
  draft(now, 'Douyin', { channel: 'douyin', platform: 'douyin', skuIds: [100802], people: 2 }),
  draft(now, 'retake', { isRetake: true, isFinal: true, skuIds: [100101], discount: 89 }),
  draft(now, 'limited purchase, nothing to refund', {
    campaign: 'limited_time_buy',
    isFinal: true,
    discount: 30,
  }),
  draft(now, 'group buy, moved late', {
    campaign: 'join_group',
    movedLate: true,
    skuIds: [100602],
    people: 2,
  }),
  draft(now, 'paid by gift card', { giftMoney: { own: 79, corporate: 0 } }),
  draft(now, 'paid by both', { giftMoney: { own: 50, corporate: 0 }, skuIds: [100702] }),
  draft(now, 'refund asks for an account', { needsAccount: true, skuIds: [100202] }),
  draft(now, 'not bound to a customer', { userId: 0, madeAtDesk: true }),
]

const picture = (kind: Parameters<typeof article>[0]) => PICTURES + article(kind, 'peach/xiaotang')
const FRAME = {
  skuId: 801,
  name: '原木相框',
  skuName: '白蜡木 六寸',
  image: picture('frame'),
  price: 39.9,
  num: 1,
}
const BADGE = {
  skuId: 811,
  name: '照片徽章',
  skuName: '圆形徽章',
  image: picture('badge'),
  price: 30,
  num: 2,
}
const MAGNET = {
  skuId: 812,
  name: '冰箱贴',
  skuName: '方形冰箱贴',
  image: picture('magnet'),
  price: 19,
  num: 1,
}
const ALBUM = {
  skuId: 813,
  name: '定制相册',
  skuName: '布面 二十页',
  image: picture('album'),
  price: 199,
  num: 1,
  isCustomized: true,
  link: { content: '去定制', jumpUrl: '/crm-v2/' },
}

function goods(
  orderId: number,
  articles: RetailOrder['articles'],
  more: Partial<RetailOrder> = {},
): RetailOrder {
  const money = sumBy(articles, ({ price }) => price)
  return { orderId, orderNo: `QHR${orderId}`, status: 'paid', money, realMoney: money, articles, ...more }
}

const activity = (activityName: string, element: ActivityReply['element']): ActivityReply => ({
  activityType: 'order_button',
  activityName,
  reportData: JSON.stringify({ activity_position: '订单卡片' }),
  element: { content: activityName, ...element },
})

const ACTIVITIES = [
  activity('到店有礼', { jumpType: 'alert', jumpContent: '到店出示订单，可以领一份小点心。' }),
  activity('邀请好友', {
    jumpType: 'alertImage',
    jumpImg: PICTURES + scene('sunny/fei+hua', 'square', '邀请好友-各得 30 元'),
    jumpUrl: '/crm-v2/',
  }),
  activity('本月活动', { jumpType: 'redirect', jumpUrl: '/activity/guofeng' }),
  activity('挑选周边', {
    jumpType: 'mini_app_redirect',
    jumpUrl: 'pages/main/index/index',
    jumpAppid: 'wx-jilan',
  }),
]

const ordersWithGoods = (now: number) => [
  draft(now, 'goods', { retailOrders: [goods(8001, [FRAME])], birthGift: 'waiting' }),
  draft(now, 'several goods', {
    birthGift: 'exchanged',
    retailOrders: [
      goods(8002, [BADGE, ALBUM]),
      goods(8003, [MAGNET], { status: 'finished' }),
      goods(8004, [FRAME], { status: 'after_sale_closed' }),
      goods(8005, [FRAME, MAGNET], { pickedUp: [FRAME.name] }),
      goods(8006, [BADGE], { isPartlyRefunded: true }),
    ],
  }),
  draft(now, 'music and activities', {
    skuIds: [100702],
    musicSkuId: 100702,
    activities: ACTIVITIES,
    offersTindra: true,
  }),
]

/** An order that was shot `days` ago. */
const shotOrder = (now: number, days: number, label: string, more: Partial<Draft>) =>
  draft(now, label, {
    status: 'working',
    pendingStatus: 'wait_looking',
    created: now - (days + 12) * DAY,
    reserved: dayAt(now, -days, 14),
    skuIds: [100702],
    photos: ['peach/xiaotang', 'blush/xiaotang'],
    ...more,
  })

function ordersInWork(now: number) {
  const viewing = { noticeTime: timeText(now - DAY) }
  const booked = { ...viewing, booked: { storeId: 103, time: timeText(dayAt(now, 4, 14)) } }
  return [
    shotOrder(now, 3, 'big order, viewing booked', { viewing: { ...booked, isBig: true } }),
    shotOrder(now, 4, 'viewing online', { viewing, pendingStatus: 'picture_online', inViewingTrial: true }),
    shotOrder(now, 5, 'viewing booked, trial group', { viewing: booked, inViewingTrial: true }),
    shotOrder(now, 6, 'ready to view, family line', {
      ...FAMILY,
      viewing,
      photos: ['sunny/xiaotang+cheng+hao'],
    }),
  ]
}

function endedOrders(now: number) {
  const finished = (days: number, label: string, more: Partial<Draft>) =>
    shotOrder(now, days, label, { status: 'finished', pendingStatus: 'finish_look_photo', ...more })
  const done = { rated: true, serviceConfirmed: true, delivery: { isShare: true }, asksSurvey: true }
  const over = (days: number, status: Draft['status'], more: Partial<Draft> = {}) =>
    draft(now, status, { status, created: now - days * DAY, reserved: dayAt(now, 8 - days, 14), ...more })
  return [
    finished(72, 'complete', {
      ...done,
      skuIds: [100702, 100101],
      musicSkuId: 100702,
      retakenSkuId: 100101,
      asksEvaluation: true,
      offersTindra: true,
    }),
    finished(75, 'complete, family line', { ...done, ...FAMILY, photos: ['peach/xiaotang+cheng+hao'] }),
    over(3, 'refunding', { refund: { cash: 79, giftCard: 0 } }),
    over(20, 'canceled', { skuIds: [100502] }),
    over(30, 'closed', { skuIds: [100102] }),
    over(40, 'closed_by_turn_out', { skuIds: [100601], people: 2 }),
  ]
}

/** Customer service has two lists of orders. Each of these is on one of them only. */
const ordersForCustomerService = (now: number) => [
  draft(now, 'moved twice', { moves: 2 }),
  draft(now, 'store group', { isStoreGroup: true, madeAtDesk: true }),
  draft(now, 'refunded, goods to return', {
    status: 'closed_by_refund',
    moves: 2,
    retailOrders: [goods(8007, [MAGNET])],
  }),
]
