import type { Setting } from './pictures'

export interface Poster {
  title: string
  setting: Setting
  /** The product behind the picture. */
  spuId: number
}

/** The banners at the top. */
export const HEROES: Poster[] = [
  { title: '好好看看-现在的自己~形象照 · 工作日立减 30 元', setting: 'cool/xiaotang', spuId: 1004 },
  { title: '人齐的这天-就是好日子~三代同堂全家福', setting: 'peach/wan', spuId: 3001 },
  { title: '一个下午-只拍你~大师肖像', setting: 'taupe/jia', spuId: 2001 },
]

/** The section of each brand line, by its key in links. */
export const LINES: Record<string, { spuIds: number[]; packageId?: number; banners: Poster[] }> = {
  zeva_blue: {
    spuIds: [1004, 1003, 1006],
    packageId: 701,
    banners: [
      { title: '毕业这天-留一张~毕业照', setting: 'film/qing+xing', spuId: 1005 },
      { title: '又长大-一岁~生日纪念照', setting: 'peach/wenxing', spuId: 1007 },
    ],
  },
  zeva_gold: {
    spuIds: [2001, 2002, 2003, 2004],
    banners: [{ title: '岁月给的-都留着~银发肖像', setting: 'film/wenyu', spuId: 2002 }],
  },
  family: {
    spuIds: [3001, 3002, 3003, 3004],
    banners: [{ title: '补上那年-没拍的照片~父母结婚纪念照', setting: 'taupe/xiaowan+jiaming', spuId: 3003 }],
  },
  dorve_guofeng: {
    spuIds: [4001, 4002, 4003, 4004],
    banners: [{ title: '每年同一天-来坐一坐~成长每刻', setting: 'sunny/cheng+le', spuId: 4002 }],
  },
  dorve: {
    spuIds: [5001, 5002, 5003, 5004],
    banners: [{ title: '一件白裙-一束花~轻婚纱', setting: 'blush/wan+hao', spuId: 5001 }],
  },
}

/**
 * Wide (2) and narrow (1) cards. The app arranges them in rows of three columns, beginning with the last.
 */
export const HOT_PRODUCTS: { spuId: number; size: 1 | 2 }[] = [
  { spuId: 4001, size: 1 },
  { spuId: 5001, size: 2 },
  { spuId: 5003, size: 1 },
  { spuId: 2001, size: 1 },
  { spuId: 1006, size: 2 },
  { spuId: 1003, size: 1 },
  { spuId: 1001, size: 1 },
  { spuId: 3001, size: 2 },
]

/** Each story opens a post. The home page shows the first three. */
export const STORIES: { title: string; setting: Setting; postId: number }[] = [
  { title: '外婆的第一张-合影', setting: 'taupe/wan+ying+xiaotang', postId: 7 },
  { title: '六十八岁-重新认识自己', setting: 'film/wenyu', postId: 6 },
  { title: '没有办婚礼-但有这组照片', setting: 'blush/wan+hao', postId: 4 },
  { title: '四十年-补上这张合影', setting: 'taupe/wenyu+jiaming', postId: 13 },
  { title: '丹丹-一岁啦', setting: 'sunny/dan', postId: 5 },
  { title: '领证-前一天', setting: 'red/wan+hao', postId: 9 },
  { title: '小朋友-只肯看气球', setting: 'sunny/yi+cheng+hao', postId: 3 },
  { title: '吵了一路-到店就牵手', setting: 'blush/ying+le', postId: 11 },
  { title: '认识十二年-第一张合影', setting: 'film/fei+hua', postId: 2 },
  { title: '人生第一本-证件', setting: 'blue/dan', postId: 10 },
  { title: '补一张-迟到的毕业照', setting: 'cool/fei+qing', postId: 12 },
  { title: '换工作前-给自己拍一张', setting: 'cool/hua', postId: 1 },
]
