import type { ResourceReply } from '../../src/studio/home/records'
import type { Tour } from '../pages/sections'
import { PICTURES } from './pictures'
import { type Extra, RETAIL } from './selectors'

// The parts that only the older catalogue has. Products, people and prices are those of the current one.

const [FRAME, KEY_RING] = RETAIL

/** In this catalogue goods are products, and their sizes are the SKUs. */
export const GOODS = [
  {
    productId: 80,
    article: FRAME,
    sizes: [
      { skuId: FRAME.id, skuName: '标准款', price: FRAME.price },
      { skuId: 803, skuName: '大号原木色', price: 59.9 },
      { skuId: 804, skuName: '大号胡桃色', price: 69.9 },
    ],
  },
  {
    productId: 81,
    article: KEY_RING,
    sizes: [{ skuId: KEY_RING.id, skuName: '标准款', price: KEY_RING.price }],
  },
]

/** All sizes of all goods, for orders from either catalogue. */
export const ARTICLES = GOODS.flatMap(({ productId, article: { name, kind }, sizes }) =>
  sizes.map(size => ({ ...size, productId, name, kind: kind! })),
)

/** Goods that come with a style or a sub-package, by its id. */
export const LINKED_GOODS: Record<number, number[] | undefined> = {
  100301: [80],
  100302: [80, 81],
  100403: [80],
}
export const PACKAGE_GOODS: Record<number, number | undefined> = { 7021: KEY_RING.id }

export const CLOSE_UP: Extra = { id: 604, name: '单人特写', price: 40, people: 1 }

/** Prints, with the number of photos on them. */
export const GRIDS = [
  { photos: 4, name: '四宫格' },
  { photos: 6, name: '六宫格', mostPeople: 2 },
  { photos: 9, name: '九宫格' },
]

interface Traits {
  /** A one-time surcharge in yuan. */
  costMore?: number
  needsStyling?: boolean
  needsGrid?: boolean
  countsChildren?: boolean
  /** Cities that get the service description as text; the others get a picture. */
  textsIn?: number[]
  hasVideo?: boolean
  note?: string
  /** The text on the picture that opens with the page. */
  greeting?: string
}

export const TRAITS: Record<number, Traits | undefined> = {
  1004: { costMore: 40, textsIn: [330100000] },
  1006: { costMore: 60, note: '圣诞季到店，可以免费借用圣诞帽和围巾' },
  1007: { countsChildren: true, greeting: '生日快乐~蛋糕和气球都备好了' },
  1008: { hasVideo: true },
  1010: { needsGrid: true },
  2001: { costMore: 200 },
  2004: { needsStyling: true },
  3001: { countsChildren: true },
}

const tip = (resourceId: number, resourceName: string, more: Partial<ResourceReply>): ResourceReply => ({
  resourceId,
  resourceName,
  resourceType: 'sku_select_tips',
  resourceImg: '',
  resourceSort: resourceId,
  ...more,
})

export const PICKER_TIPS = [
  tip(11, '自然光只在白天拍摄', {
    productIds: [100402],
    resourceButton: '了解更多',
    jump: { type: 'url', url: '/official/' },
  }),
  tip(12, '部分门店没有拍半身照的场地', {
    productIds: [100403],
    resourceButton: '查看说明',
    jump: { type: 'content' },
    jumpContent: {
      img: `${PICTURES}/product/half-length.png`,
      content: '请先打电话给门店，我们帮你留好场地。',
    },
  }),
]

const link = (query: string) => `/#/pagesA/product/prodDetail/index?${query}`

export const olderCatalogueTour: Tour = {
  title: 'The older product page',
  rows: () => [
    { what: 'Services, grids, goods and packages', link: link('brand=blue&pickPid=1004') },
    { what: 'Adults and children, behind a greeting', link: link('brand=blue&pickPid=1007') },
    { what: 'In one store', link: link('brand=blue&pickPid=1008&storeId=101') },
    { what: 'A gold product: most cities have no store for it', link: link('brand=gold&pickPid=2001') },
  ],
}
