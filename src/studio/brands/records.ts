/** Brand lines. Stores, cities, carts, prices and discounts are grouped by them. */
export const STORE_TYPES = ['blue', 'gold', 'family', 'kids', 'dorve', 'dorve_hanfu'] as const
export type StoreType = (typeof STORE_TYPES)[number]

/** Lines with stores that can be booked in the app. */
export const CITY_STORE_TYPES: readonly StoreType[] = ['blue', 'gold', 'kids', 'dorve', 'family']

/** The names of a brand line in each service. Always look them up here; they follow no pattern. */
export interface Brand {
  /** In orders and carts. */
  code?: string
  id?: number
  /** The line whose stores shoot it, when it has no `code`. */
  shotBy?: StoreType
  /** For customers and analytics. */
  name?: string
  /** In content of the home page, such as "zevaBlue". */
  contentKey?: string
  /** In links and recommendations, such as "zeva_blue". */
  linkKey?: string
  bannerGroup?: string
  home?: HomeSection
  search?: SearchSection
  /** The cart tab's name in analytics, when it differs from `storeName`. */
  cartLabel?: string
  /** The name of its stores, and the file name of the label beside it. */
  storeName?: string
  mark?: string
}

/** The line's section in the product search. */
interface SearchSection {
  /** The key in the reply. */
  key: string
  /** File name of the picture above the products. */
  banner: string
  sort: number
}

/** The line's section on the home page. Pictures are file names in the app's picture folder. */
interface HomeSection {
  sort?: number
  name: string
  subTitle: string
  picture: string
  bottom: number
  right: number
}

const home = (
  sort: number | undefined,
  name: string,
  subTitle: string,
  picture: string,
  bottom: number,
  right: number,
): HomeSection => ({ sort, name, subTitle, picture, bottom, right })

export const BRANDS: readonly Brand[] = [
  {
    code: 'blue',
    id: 1,
    name: '青禾映',
    contentKey: 'zevaBlue',
    linkKey: 'zeva_blue',
    bannerGroup: 'blue',
    home: home(1, '青禾映', '仪式生活', 'blue', -6, 0),
    search: { key: 'zevaBlue', banner: 'long_brand_blue', sort: 1 },
    cartLabel: '蓝标',
    storeName: '青禾映',
    mark: 'allprods_brand_blue',
  },
  {
    code: 'gold',
    id: 2,
    name: '青禾映大师',
    contentKey: 'zevaGold',
    linkKey: 'zeva_gold',
    bannerGroup: 'gold',
    home: home(2, '青禾映大师', '艺术美学', 'gold', -6, 0),
    search: { key: 'zevaGold', banner: 'long_brand_gold', sort: 2 },
    cartLabel: '大师',
    storeName: '青禾映大师',
    mark: 'allprods_brand_gold',
  },
  {
    code: 'family',
    id: 3,
    name: '青禾映家庭',
    contentKey: 'family',
    linkKey: 'family',
    bannerGroup: 'family',
    home: home(3, '青禾映家庭', '家庭记忆', 'family', -8, 0),
    search: { key: 'zevaFamily', banner: 'long_brand_family', sort: 5 },
    cartLabel: '家庭',
    storeName: '青禾映家庭',
    mark: 'allprods_brand_family',
  },
  {
    contentKey: 'dorveGuofeng',
    shotBy: 'kids',
    linkKey: 'dorve_guofeng',
    bannerGroup: 'dorvekGuofeng',
    home: home(4, '青禾映儿童', '成长每刻', 'new_kids', -8, 0),
  },
  {
    contentKey: 'shopLab',
    linkKey: 'shop_lab',
    bannerGroup: 'shopLab',
    home: home(5, '青禾映LAB', '创新灵感', 'lab', -12, 4),
  },
  {
    code: 'dorve',
    id: 5,
    name: '澜序摄影',
    contentKey: 'dorve',
    linkKey: 'dorve',
    bannerGroup: 'dorvekStudio',
    home: home(6, '澜序婚纱', '爱情见证', 'dorvek', 0, 8),
    search: { key: 'dorvek', banner: 'long_brand_dorvek', sort: 4 },
    storeName: '西湖澜序',
    mark: 'allprods_brand_dorvek',
  },
  {
    contentKey: 'xiezhen',
    bannerGroup: 'dorvekPortray',
    home: home(8, '澜序写真', '质感画报', 'studio', -12, 4),
  },
  {
    code: 'kids',
    id: 4,
    name: 'zevakids',
    contentKey: 'zevaKids',
    linkKey: 'zeva_kids',
    search: { key: 'zevaKids', banner: 'long_brand_kids', sort: 3 },
    storeName: '青禾映儿童',
    mark: 'allprods_brand_kids',
  },
  { code: 'business', id: 6 },
  { code: 'gift-card', id: 7 },
  { code: 'zevare-mart', id: 8 },
  { code: 'pellan', id: 9 },
  { code: 'tindra', id: 10 },
  {
    code: 'dorve_hanfu',
    search: { key: 'dorvekHanfu', banner: 'long_brand_guofeng', sort: 6 },
    storeName: '澜序国风',
    mark: 'allprods_brand_guofeng',
  },
]

/** Finds a line by one of its names: `brandBy('linkKey', 'zeva_gold')`. */
export const brandBy = <Key extends keyof Brand>(key: Key, value: Brand[Key]) =>
  value === undefined ? undefined : BRANDS.find(brand => brand[key] === value)
