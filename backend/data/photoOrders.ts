import { uniq } from 'es-toolkit'
import type { Order, OrderPhoto } from './orders'
import { scene } from './pictures'
import { BIRTHDAY_SKU } from './posters'
import { type Product, variantBy } from './products'
import type { Share } from './shares'
import { DAY, dateText, dayAt, timeText } from './times'

type Shot = Omit<OrderPhoto, 'photoId'>
type Draft = Partial<Order> & { label: string; shots: Shot[] }

const shotsOf =
  (skuId: number) =>
  (
    setting: Parameters<typeof scene>[0],
    shape: Parameters<typeof scene>[1] = 'portrait',
    sizeData?: string,
  ): Shot => ({
    skuId,
    path: scene(setting, shape),
    sizeData,
  })
const [id, visa, marriage, career, graduation, friends, birthday, couple, theme, master, family] = [
  100101,
  100201,
  100301,
  100402,
  100502,
  100602,
  BIRTHDAY_SKU,
  100801,
  100901,
  200102,
  300201,
].map(shotsOf)

const DONE = { rated: true, serviceConfirmed: true }

/** Covers every way to get photos, and everything that can come with them. */
const DRAFTS: Draft[] = [
  {
    label: 'nothing to ask, many photos',
    ...DONE,
    delivery: { isShare: true, takePhotoType: 1, canModify: true, hasFloats: true },
    shots: [
      theme('lilac/xiaotang', 'portrait', '6寸'),
      theme('sunny/xiaotang', 'wide', '7寸'),
      theme('peach/xiaotang', 'square'),
      ...(['blush', 'cool', 'film'] as const).map(backdrop => theme(`${backdrop}/xiaotang`)),
      theme('taupe/xiaotang', 'wide'),
      theme('sunny/xiaotang'),
    ],
  },
  { label: 'not rated', shots: [career('cool/xiaotang'), career('film/xiaotang')] },
  {
    label: 'not rated, viewed online',
    delivery: { viewedOnline: true, takePhotoType: 2 },
    shots: [graduation('film/xiaotang'), graduation('sunny/xiaotang+qing', 'wide')],
  },
  { label: 'short form', delivery: { shortForm: 'ask' }, shots: [friends('peach/xiaotang+fei', 'wide')] },
  {
    label: 'short form without its sheet',
    delivery: { shortForm: 'skip' },
    shots: [career('taupe/xiaotang')],
  },
  {
    label: 'rated, service open',
    rated: true,
    shots: [id('blue/xiaotang', 'id', '一寸'), id('red/xiaotang', 'id', '二寸')],
  },
  {
    label: 'family, not confirmed',
    storeId: 107,
    rated: true,
    shots: [family('sunny/xiaotang+cheng+hao', 'wide')],
  },
  {
    label: 'gold line',
    storeId: 105,
    ...DONE,
    delivery: { isShare: true, takePhotoType: 3 },
    shots: [master('taupe/xiaotang', 'portrait', '12寸'), master('film/xiaotang')],
  },
  { label: 'animated birthday portrait', ...DONE, shots: [birthday('peach/xiaotang')] },
  { label: 'retake, finished', ...DONE, isRetake: true, isFinal: true, shots: [career('taupe/xiaotang')] },
  {
    label: 'no posters, one retaken',
    ...DONE,
    shots: [visa('cool/xiaotang', 'id', '小二寸'), { ...career('cool/xiaotang'), isRetake: true }],
  },
  {
    label: 'couple, with news',
    ...DONE,
    delivery: { coupleNews: true },
    shots: [couple('taupe/xiaotang+hao', 'wide'), marriage('red/xiaotang+hao', 'landscape', '登记照')],
  },
  {
    label: "a friend's, shared",
    userId: 4,
    ...DONE,
    shots: [friends('blush/fei+xiaotang', 'wide'), friends('lilac/fei')],
  },
]

export const PHOTO_ORDER_LABELS = DRAFTS.map(({ label }) => label)

/** Finished orders of 林小满, and an older one of 周小雨. */
export const createPhotoOrders = (now: number, products: Product[]): Order[] =>
  DRAFTS.map(({ shots, ...draft }, index) => {
    const orderId = 9501 + index
    const reserved = dayAt(now, draft.userId ? -450 : -230 - 14 * index, 11)
    const created = reserved - 7 * DAY
    const lines = uniq(shots.map(({ skuId }) => skuId)).map(skuId => ({
      skuId,
      price: variantBy(products, skuId).variant.price,
      people: shots[0].path.split('+').length,
    }))
    const money = lines.reduce((sum, { price }) => sum + price, 0)
    return {
      orderId,
      orderNo: `QH${dateText(created).replaceAll('-', '')}${orderId}`,
      userId: 1,
      storeId: 101,
      status: 'finished',
      pendingStatus: 'finish_look_photo',
      createdAt: timeText(created),
      reserveTime: timeText(reserved),
      lines,
      money,
      realMoney: money,
      photos: shots.map((shot, position) => ({ ...shot, photoId: orderId * 100 + position + 1 })),
      ...draft,
    }
  })

export function createShares(orders: Order[]): Share[] {
  const { userId, orderNo, photos } = orders.find(({ label }) => label === "a friend's, shared")!
  const photoIds = photos.map(({ photoId }) => photoId)
  return [{ id: crypto.randomUUID(), userId, orderNo, photoIds, type: 'normal', phones: [], savedBy: [1] }]
}
