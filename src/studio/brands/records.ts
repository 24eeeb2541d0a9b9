/** The brand line of a store; stores, cities, carts, prices and discount rules are grouped by it. */
export const STORE_TYPES = ['blue', 'gold', 'family', 'kids', 'dorve', 'dorve_hanfu'] as const
export type StoreType = (typeof STORE_TYPES)[number]

/** The lines whose stores the app offers. */
export const CITY_STORE_TYPES: readonly StoreType[] = ['blue', 'gold', 'kids', 'dorve', 'family']

/** A brand line under the names that the services have for it. They are looked up here, never composed. */
export interface Brand {
  /** The brand code of orders and carts. */
  code?: string
  id?: number
  /** The line whose stores shoot it, where it has no code of its own. */
  shotBy?: StoreType
  /** What customers read, and what analytics gets. */
  name?: string
  /** In content of the home page: "zevaBlue". */
  contentKey?: string
  /** In links and recommendations: "zeva_blue". */
  linkKey?: string
  /** The group of its banners. */
  bannerGroup?: string
  home?: HomeSection
  search?: SearchSection
  /** What analytics calls its tab of the cart, where that is not the name of its stores. */
  cartLabel?: string
  /** What its stores are called, and the mark beside their names: a file in the app's folder of brand pictures. */
  storeName?: string
  mark?: string
}

/** Where the product search lists a line. */
interface SearchSection {
  /** The line in the reply. */
  key: string
  /** File name of the picture above its products. */
  banner: string
  sort: number
}

/** How the home page presents a line. Pictures are named by their file in the app's picture folder. */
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

/** Finds a line by any of its names: `brandBy('linkKey', 'zeva_gold')`. */
export const brandBy = <Key extends keyof Brand>(key: Key, value: Brand[Key]) =>
  value === undefined ? undefined : BRANDS.find(brand => brand[key] === value)
