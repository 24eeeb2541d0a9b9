import type { Order, OrderPhoto } from './orders'
import { PICTURES, scene, type Setting } from './pictures'
import { MORE_POSTS } from './postSeed'
import { SEASONS, variantsOf } from './seasonList'
import { DAY, timeText } from './times'

export interface Post {
  contentId: number
  userId: number
  orderNo: string
  title: string
  text: string
  tagIds: number[]
  /** `skuId` is 0 for photos without an order. */
  photos: (Pick<OrderPhoto, 'photoId' | 'path' | 'skuId'> & { host: string })[]
  createdAt: string
  /** Likes by people outside the seeded customers, and by those customers. */
  likes: number
  likedBy: number[]
  /** Likes that the author has not seen yet. */
  newLikes?: number[]
  views: number
  shares: number
  featured: boolean
  breaksRules?: boolean
}

interface Tag {
  tagId: number
  name: string
  setting: Setting
  /** Products that belong to the tag. */
  spuIds: number[]
  /** Variants, for a campaign's tag. */
  skuIds?: number[]
  /** The tab shows a picture in place of text. */
  isPicture?: boolean
}

/** The feed's first tab, with all posts. */
export const ALL_POSTS = 0

export const TAGS: Tag[] = [
  { tagId: ALL_POSTS, name: '全部', setting: 'cool/hua', spuIds: [] },
  { tagId: 7, name: '做自己', setting: 'lilac/xiaotang', spuIds: [1009], isPicture: true },
  { tagId: 1, name: '第一张证件照', setting: 'blue/rong', spuIds: [1001, 1002, 1003, 4004] },
  { tagId: 2, name: '工作的样子', setting: 'cool/xiaotang', spuIds: [1004, 1005, 2001, 2003, 2004] },
  { tagId: 3, name: '和你一起', setting: 'film/fei+hua', spuIds: [1006, 1007, 1008, 5003, 5004] },
  { tagId: 4, name: '一家人', setting: 'peach/wan+ying+xue', spuIds: [2002, 3001, 3002, 3003, 3004] },
  { tagId: 5, name: '长大这件事', setting: 'sunny/dan', spuIds: [4001, 4002, 4003] },
  { tagId: 6, name: '我们结婚了', setting: 'blush/wan+hao', spuIds: [1003, 5001, 5002] },
  { tagId: 8, name: '在路上', setting: 'taupe/cheng', spuIds: [] },
  ...Object.values(SEASONS).map(season => ({
    tagId: season.tagId,
    name: season.title,
    setting: season.setting,
    spuIds: [],
    skuIds: variantsOf(season),
  })),
]

export const HOT_WORDS = ['青禾映', '形象照', '全家福', '周岁照', '闺蜜', '结婚登记照', '黑白肖像']

type Draft = Pick<Post, 'userId' | 'title' | 'text' | 'tagIds' | 'likes' | 'views'> & {
  skuId: number
  featured?: boolean
}

const DRAFTS: Draft[] = [
  {
    userId: 3,
    skuId: 100401,
    title: '换工作前，给自己拍了一张',
    text: '摄影师说别想着笑，想想周五下班。结果这张成了我所有账号的头像。',
    tagIds: [2],
    likes: 328,
    views: 5210,
    featured: true,
  },
  {
    userId: 4,
    skuId: 100601,
    title: '认识十二年，第一张正经合影',
    text: '高中同桌变成了邻居。黑白那张洗了两份，一人一份挂在玄关。',
    tagIds: [3],
    likes: 512,
    views: 8034,
  },
  {
    userId: 5,
    skuId: 300201,
    title: '小朋友全程只肯看气球',
    text: '工作人员举着气球绕了三圈，最后抓到了三个人一起笑的那一秒。谢谢气球。',
    tagIds: [4],
    likes: 276,
    views: 3920,
    featured: true,
  },
  {
    userId: 6,
    skuId: 500101,
    title: '没有办婚礼，但有这组照片',
    text: '一条白裙，一束自己扎的花，拍完去吃了碗面。刚刚好。',
    tagIds: [6],
    likes: 845,
    views: 12040,
    featured: true,
  },
  {
    userId: 7,
    skuId: 400101,
    title: '丹丹一岁啦',
    text: '抓周抓了快门线，全场都笑了。明年同一天，我们再来。',
    tagIds: [5],
    likes: 197,
    views: 2288,
  },
  {
    userId: 8,
    skuId: 200201,
    title: '六十八岁，重新认识自己',
    text: '女儿送的生日礼物。皱纹一条没修，我很满意。',
    tagIds: [4],
    likes: 1203,
    views: 18650,
  },
  {
    userId: 1,
    skuId: 300101,
    title: '外婆的第一张合影',
    text: '外婆说她这辈子没进过照相馆。那天她自己挑了衣服，还涂了口红。',
    tagIds: [4],
    likes: 96,
    views: 1310,
  },
  {
    userId: 3,
    skuId: 100103,
    title: '终于敢把证件递出去了',
    text: '上一张是十六岁拍的，刘海盖住半张脸。新的这张，过安检都多看了自己一眼。',
    tagIds: [1],
    likes: 154,
    views: 2075,
  },
  {
    userId: 6,
    skuId: 100301,
    title: '领证前一天',
    text: '他紧张得扣错了扣子，摄影师先笑了，我们也跟着笑了。就是这一张。',
    tagIds: [1, 6],
    likes: 633,
    views: 7420,
    featured: true,
  },
  {
    userId: 7,
    skuId: 400401,
    title: '人生第一本证件',
    text: '要去看海了。五分钟拍好，剩下的时间都在和摄影师玩躲猫猫。',
    tagIds: [1, 5],
    likes: 88,
    views: 960,
  },
  {
    userId: 5,
    skuId: 400301,
    title: '吵了一路，到店就牵手了',
    text: '姐姐说：拍完这张，冰淇淋分你一半。',
    tagIds: [5],
    likes: 421,
    views: 4816,
  },
  {
    userId: 4,
    skuId: 100501,
    title: '补一张迟到的毕业照',
    text: '毕业那年没能回学校。两年后借了学士服，帽子还是扔得很高。',
    tagIds: [2, 3],
    likes: 305,
    views: 3530,
  },
  {
    userId: 8,
    skuId: 300302,
    title: '四十年，补上这张合影',
    text: '结婚那年只有一张一寸照。老伴说，这回要拍张大的。',
    tagIds: [4],
    likes: 976,
    views: 13204,
  },
  {
    userId: 3,
    skuId: 500301,
    title: '春天的最后一个周末',
    text: '花快谢了，赶上了。和妹妹一人一束，抱着坐地铁回的家。',
    tagIds: [3],
    likes: 240,
    views: 2911,
  },
]

/** Posts by the studio, listed before those of customers. */
export const OFFICIAL_POSTS: { postId: number; path: string; onlyUnder?: number }[] = [
  { postId: 1, path: scene('cool/xiaotang', 'tall', '这个月的-好照片') },
  { postId: 3, path: scene('peach/yi+cheng+hao', 'tall', '一家人-慢慢拍') },
  ...MORE_POSTS.flatMap(({ post: { official, tagIds } }, index) =>
    official ? { postId: DRAFTS.length + index + 1, path: official, onlyUnder: tagIds[0] } : [],
  ),
]

/** A post shows the photos of the order in which its author booked the variant. */
export function createPosts(now: number, orders: Order[]): Post[] {
  const first = DRAFTS.map(({ skuId, ...draft }) => ({
    ...draft,
    host: PICTURES,
    order: orders.find(
      ({ userId, lines, status }) =>
        status === 'finished' && userId === draft.userId && lines[0].skuId === skuId,
    )!,
  }))
  const more = MORE_POSTS.map(({ orderId, post }) => ({
    host: PICTURES,
    ...post,
    order: orders.find(order => order.orderId === orderId)!,
  }))

  return [...first, ...more].map(({ order, host, ...draft }, index) => {
    const likedBy = draft.userId === 4 ? [1] : draft.userId === 1 && draft.featured ? [3, 4, 5] : []
    return {
      featured: false,
      ...draft,
      text: `${draft.text}\n#青禾映`,
      contentId: index + 1,
      orderNo: order.orderNo,
      photos: order.photos.map(({ photoId, path, skuId }) => ({ photoId, path, skuId, host })),
      createdAt: timeText(now - (2 + 3 * index) * DAY),
      likedBy,
      newLikes: likedBy,
      shares: Math.round(draft.likes / 12),
    }
  })
}
