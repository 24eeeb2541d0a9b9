import type { StoreType } from '../../src/studio/brands/records'
import type { Setting } from './pictures'

/** A style of a product, which the customer books. */
export interface Variant {
  skuId: number
  name: string
  price: number
}

export interface Product {
  spuId: number
  line: StoreType
  /** Its group in the catalogue. */
  category: string
  name: string
  text: string
  /** The cheapest variant's price. */
  price: number
  setting: Setting
  variants: Variant[]
}

/** Surcharge over the first variant, in yuan. */
type Variants = Record<string, number>

const line = (line: StoreType, firstId: number) => {
  let spuId = firstId
  return (
    category: string,
    name: string,
    text: string,
    price: number,
    setting: Setting,
    variants: Variants,
  ): Product => ({
    spuId: spuId++,
    line,
    category,
    name,
    text,
    price,
    setting,
    variants: Object.entries(variants).map(([name, more], index) => ({
      skuId: (spuId - 1) * 100 + index + 1,
      name,
      price: price + more,
    })),
  })
}

/** The product with the most variants. */
const THEMES: Variants = Object.fromEntries(
  (
    '花房 海边 书店 雨天 天台 阳台 唱片 电影 咖啡 早餐 森林 雪地 麦田 湖畔 老街 ' +
    '霓虹 舞台 画室 琴房 球场 泳池 露营 星空 茶席 旗袍 学院 职场 毛衣 帽子 素颜'
  )
    .split(' ')
    .map((name, index) => [name, (index % 3) * 20]),
)

export function createProducts(): Product[] {
  const blue = line('blue', 1001)
  const gold = line('gold', 2001)
  const family = line('family', 3001)
  const kids = line('kids', 4001)
  const dorve = line('dorve', 5001)
  return [
    blue('证件照', '最美证件照', '拿出来不用解释的那一张', 89, 'blue/rong', { 蓝底: 0, 红底: 0, 白底: 0 }),
    blue('证件照', '签证照', '各国尺寸都备好，当天可取', 79, 'cool/ayin', { 标准: 0, 加急: 30 }),
    blue('证件照', '结婚登记照', '白衬衫、红背景，和最重要的人', 199, 'red/shan+hao', {
      经典红: 0,
      中式红: 60,
    }),
    blue('形象照', '职业形象照', '第一次见面，先让照片打招呼', 259, 'cool/xiaotang', {
      经典灰: 0,
      自然光: 40,
      半身: 80,
    }),
    blue('形象照', '毕业照', '把这几年，好好收进一张照片', 169, 'film/qing', { 学士服: 0, 白衬衫: 0 }),
    blue('写真', '闺蜜写真', '认识这么久，该有一张像样的合影', 399, 'film/fei+hua', {
      黑白胶片: 0,
      彩色: 0,
    }),
    blue('写真', '生日纪念照', '又长大一岁，笑得和去年一样', 299, 'peach/wenxing', { 蛋糕: 0, 气球: 20 }),
    blue('写真', '情侣日常', '不摆姿势，就像平时那样', 359, 'taupe/qian+rong', { 窗边: 0, 沙发: 0 }),
    blue('写真', '主题写真', '三十个主题，总有一个是你', 329, 'lilac/hua', THEMES),
    blue('写真', '孕妇写真', '等你的这些日子，也要留下来', 459, 'blush/shu', { 单人: 0 }),

    gold('大师肖像', '大师肖像', '一位摄影师，一个下午，只拍你', 1299, 'taupe/jia', {
      黑白: 0,
      彩色: 0,
      黑白与彩色: 400,
    }),
    gold('大师肖像', '银发肖像', '岁月给的，一样都不用修掉', 999, 'film/wenyu', { 单人: 0, 双人: 500 }),
    gold('大师形象', '大师形象照', '给要上封面的那一天', 899, 'film/he', { 棚内: 0, 办公室: 600 }),
    gold('大师形象', '创始人合影', '一起开始的人，站在一起', 1599, 'taupe/jiaming+ling+hua', {
      三人以内: 0,
      六人以内: 800,
    }),

    family('全家福', '三代同堂全家福', '人齐的这一天，就是好日子', 799, 'peach/wan+ying+xue', {
      温暖米: 0,
      中式: 120,
    }),
    family('全家福', '一家三口', '你们仨，刚刚好', 599, 'sunny/yi+cheng+hao', { 日常: 0, 同色毛衣: 60 }),
    family('纪念日', '父母结婚纪念照', '补上他们当年没拍的那一张', 699, 'taupe/xiaowan+jiaming', {
      西式: 0,
      中式: 100,
    }),
    family('纪念日', '孕期纪念照', '三个人的第一张合影', 659, 'blush/shu', { 单人: 0, 双人: 100 }),

    kids('周岁', '周岁照', '会站了，会笑了，会抓快门线了', 499, 'sunny/dan', { 抓周: 0, 蛋糕: 60 }),
    kids('成长', '成长每刻', '每年同一天，同一把小椅子', 399, 'blush/cheng', { 单人: 0, 和玩具一起: 0 }),
    kids('成长', '兄弟姐妹', '吵架归吵架，合影要拉手', 459, 'sunny/ying+le', { 两人: 0, 三人: 100 }),
    kids('证件照', '儿童证件照', '不哭不闹，五分钟拍好', 99, 'blue/le', { 蓝底: 0, 白底: 0 }),

    dorve('婚纱', '轻婚纱', '一件白裙，一束花，就够了', 1999, 'blush/wan+hao', { 棚内: 0, 花园: 600 }),
    dorve('婚纱', '胶片婚礼', '十年以后再看，还是这个颜色', 2599, 'film/jia+he', { 黑白: 0, 彩色: 0 }),
    dorve('写真', '花间写真', '春天开得正好，你也是', 899, 'lilac/fei', { 紫藤: 0, 玫瑰: 0 }),
    dorve('写真', '国风写真', '一盏茶的工夫，走进画里', 999, 'lilac/yi', { 宋制: 0, 明制: 100 }),
  ]
}

/** A SKU with several photos has its style's id plus two digits. */
export const styleOf = (skuId: number) => (skuId > 999_999 ? Math.floor(skuId / 100) : skuId)

/** The product with the variant's name added. */
export function variantBy(products: Product[], skuId: number) {
  const product = products.find(({ variants }) => variants.some(variant => variant.skuId === styleOf(skuId)))!
  const variant = product.variants.find(variant => variant.skuId === styleOf(skuId))!
  return { product, variant, fullName: `${product.name}-${variant.name}` }
}

/** Undefined when the catalogue lacks the SKU. */
export function variantOfSku(products: Product[], skuId: number) {
  const isKnown = products.some(({ variants }) => variants.some(variant => variant.skuId === styleOf(skuId)))
  return isKnown ? variantBy(products, skuId) : undefined
}
