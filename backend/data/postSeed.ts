import type { Order } from './orders'
import { scene, type Setting } from './pictures'
import { type Product, variantBy } from './products'
import { SEASON_POSTS, SEASONS } from './seasonList'
import { createStores } from './stores'
import { DAY, dateText, dayAt, timeText } from './times'

interface Shoot {
  userId: number
  skuId: number
  shots: [Setting, Parameters<typeof scene>[1]?, sizeData?: string][]
  post?: {
    title: string
    text: string
    tagIds: number[]
    likes: number
    views: number
    featured?: boolean
    breaksRules?: boolean
    /** The photos' host when it differs from the usual one. */
    host?: string
    /** The cover of an official post, which is listed first. */
    official?: string
  }
}

const BACKDROPS = ['lilac', 'sunny', 'peach', 'blush', 'cool', 'film', 'taupe'] as const
const series = (who: string, length: number): Shoot['shots'] =>
  Array.from({ length }, (_, index) => [
    `${BACKDROPS[index % BACKDROPS.length]}/${who}`,
    index < BACKDROPS.length ? 'portrait' : 'square',
    ['6寸', '7寸'][index],
  ])

const story = (title: string, text: string, tagId: number, likes: number) => ({
  title,
  text,
  tagIds: [tagId],
  likes,
  views: 40 + 13 * likes,
})

const STUDIO_ACCOUNT = 41
const AUTHORS = [3, 5, 6, 7, 8, 42]

const seasonShoots = (Object.keys(SEASONS) as (keyof typeof SEASONS)[]).flatMap(season =>
  SEASON_POSTS[season].map((row, index): Shoot => {
    const [title, skuId, setting] = row.split(' ') as [string, string, Setting]
    const { name, tagId } = SEASONS[season]
    const isOfficial = index < 2
    return {
      userId: isOfficial ? STUDIO_ACCOUNT : AUTHORS[index % AUTHORS.length],
      skuId: Number(skuId),
      shots: [[setting, (['portrait', 'square', 'tall'] as const)[index % 3]]],
      post: {
        ...story(title, `来参加${name}，把今天留下来。`, tagId, (index * 37 + 20) % 83),
        official: isOfficial ? scene(setting, 'tall', title) : undefined,
      },
    }
  }),
)

/** Covers every kind of post and fills three pages of the feed. */
const SHOOTS: Shoot[] = [
  {
    userId: 3,
    skuId: 100901,
    shots: series('hua', 9),
    post: story('九张都舍不得删', '说好只选三张，最后一张也没放下。', 7, 1560),
  },
  {
    userId: 42,
    skuId: 100401,
    shots: [['taupe/qing', 'strip']],
    post: story('', '没想好标题，就是想发出来给大家看看，第一次拍这么正式的照片。', 2, 12),
  },
  {
    userId: 41,
    skuId: 200101,
    shots: [['film/ling'], ['taupe/ling', 'square']],
    post: story('拍照前一晚，做好这三件事', '早点睡。\n少喝水。\n把想穿的衣服熨好。', 2, 12345),
  },
  {
    userId: 1,
    skuId: 100801,
    shots: [
      ['blush/xiaotang+hao', 'landscape'],
      ['peach/xiaotang+hao', 'wide'],
    ],
    post: { ...story('在一起的第一千天', '穿了第一次见面时的那件衣服。', 3, 688), featured: true },
  },
  {
    userId: 7,
    skuId: 100701,
    shots: [['sunny/shan', 'square']],
    post: story('三十岁生日快乐', '今年的礼物，是自己送的。', 3, 0),
  },
  {
    userId: 4,
    skuId: 100201,
    shots: [['cool/fei', 'id']],
    post: { ...story('加我领内部优惠', '私信有惊喜。', 1, 2), breaksRules: true },
  },
  {
    userId: 1,
    skuId: 100902,
    shots: [['cool/xiaotang', 'tall']],
    post: { ...story('转让一张优惠券', '需要的留下电话。', 7, 1), breaksRules: true },
  },
  {
    userId: 8,
    skuId: 100101,
    shots: [['blue/wenyu', 'id']],
    post: { ...story('换了新的老年卡', '办事的姑娘说，这张拍得真精神。', 1, 64), host: '/lost' },
  },
  {
    userId: 4,
    skuId: 100602,
    shots: [['peach/fei+hua+qing+qian', 'landscape']],
    post: story('宿舍四个人，终于凑齐了', '从四个城市赶来，拍完又各自去赶车。', 3, 402),
  },
  {
    userId: 42,
    skuId: 100903,
    shots: [['lilac/qing', 'tall']],
    post: story('剪了短发', '留个纪念。', 7, 57),
  },
  { userId: 1, skuId: 100903, shots: series('xiaotang', 11) },
  ...seasonShoots,
]

const FIRST_ORDER = 9701

export const MORE_POSTS = SHOOTS.flatMap(({ userId, post }, index) =>
  post ? { orderId: FIRST_ORDER + index, post: { ...post, userId } } : [],
)

/** The finished orders behind these posts. 林小满 has one more without a post. */
export function createPostOrders(now: number, products: Product[]): Order[] {
  const stores = createStores(now)
  return SHOOTS.map(({ userId, skuId, shots, post }, index) => {
    const orderId = FIRST_ORDER + index
    const reserved = dayAt(now, -217 - index, 11)
    const created = reserved - 3 * DAY
    const { product, variant } = variantBy(products, skuId)
    return {
      orderId,
      orderNo: `QH${dateText(created).replaceAll('-', '')}${orderId}`,
      label: post ? undefined : 'more photos than a post holds',
      userId,
      storeId: stores.find(({ storeType }) => storeType === product.line)!.storeId,
      status: 'finished',
      pendingStatus: 'finish_look_photo',
      createdAt: timeText(created),
      reserveTime: timeText(reserved),
      lines: [{ skuId, price: variant.price, people: shots[0][0].split('+').length }],
      money: variant.price,
      realMoney: variant.price,
      photos: shots.map(([setting, shape = 'portrait', sizeData], position) => ({
        photoId: orderId * 100 + position + 1,
        path: scene(setting, shape),
        skuId,
        sizeData,
      })),
      rated: true,
      serviceConfirmed: true,
    }
  })
}
