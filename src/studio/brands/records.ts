/** Brand lines with stores. Stores, cities, carts, prices and discounts are grouped by them. */
export type StoreType = 'blue' | 'gold' | 'family' | 'dorve' | 'kids' | 'dorve_hanfu'

/** The brand lines that accept a coupon: 青禾映 with its master line, or the family line. */
export type CouponScope = 'zeva' | 'family'

/** What the app knows about a line. Its names in the services follow no pattern: always look them up here. */
interface Line {
  id?: number
  /** For customers and analytics. */
  name?: string
  /** In content of the home page, such as "zevaBlue". */
  contentKey?: string
  /** In links, such as "zeva_blue". */
  linkKey?: string
  bannerGroup?: string
  home?: HomeSection
  /** The name of its stores, and the file name of the label beside it. */
  storeName: string
  mark: string
  /** In recommendations and the older catalogue. */
  productKey: string
  search: SearchSection
  /** Where its products open: on our own pages, in a mini program or on a web site. */
  soldIn: 'app' | 'familyProgram' | 'studioSite'
  /** The app lists its stores, and the cities that have one. */
  isListed: boolean
  /** It has stores in many cities, so that a customer is only shown the nearest one. */
  isCommon: boolean
  /** Without it, the line accepts no coupons. */
  couponScope?: CouponScope
  /** The short name in analytics of the cart and of products, when it differs from `storeName`. */
  cartLabel?: string
  /** On the label beside a city with such a store. */
  cityLabel?: string
}

/** A brand without stores of its own. */
interface Other extends Partial<Omit<Line, 'soldIn'>> {
  /** In orders and carts. */
  code?: string
  /** The line whose stores shoot it. */
  shotBy?: StoreType
  soldIn?: undefined
}

export type Brand = Other | (Line & { code: StoreType; shotBy?: undefined })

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

export const LINES: Record<StoreType, Line> = {
  blue: {
    id: 1,
    name: '青禾映',
    contentKey: 'zevaBlue',
    linkKey: 'zeva_blue',
    bannerGroup: 'blue',
    home: home(1, '青禾映', '仪式生活', 'blue', -6, 0),
    storeName: '青禾映',
    mark: 'allprods_brand_blue',
    productKey: 'zeva_blue',
    search: { key: 'zevaBlue', banner: 'long_brand_blue', sort: 1 },
    soldIn: 'app',
    isListed: true,
    isCommon: true,
    couponScope: 'zeva',
    cartLabel: '蓝标',
  },
  gold: {
    id: 2,
    name: '青禾映大师',
    contentKey: 'zevaGold',
    linkKey: 'zeva_gold',
    bannerGroup: 'gold',
    home: home(2, '青禾映大师', '艺术美学', 'gold', -6, 0),
    storeName: '青禾映大师',
    mark: 'allprods_brand_gold',
    productKey: 'zeva_gold',
    search: { key: 'zevaGold', banner: 'long_brand_gold', sort: 2 },
    soldIn: 'app',
    isListed: true,
    isCommon: true,
    couponScope: 'zeva',
    cartLabel: '大师',
    cityLabel: '大师',
  },
  family: {
    id: 3,
    name: '青禾映家庭',
    contentKey: 'family',
    linkKey: 'family',
    bannerGroup: 'family',
    home: home(3, '青禾映家庭', '家庭记忆', 'family', -8, 0),
    storeName: '青禾映家庭',
    mark: 'allprods_brand_family',
    productKey: 'zeva_family',
    search: { key: 'zevaFamily', banner: 'long_brand_family', sort: 5 },
    soldIn: 'familyProgram',
    isListed: true,
    isCommon: false,
    couponScope: 'family',
    cartLabel: '家庭',
    cityLabel: '家庭',
  },
  dorve: {
    id: 5,
    name: '澜序摄影',
    contentKey: 'dorve',
    linkKey: 'dorve',
    bannerGroup: 'dorvekStudio',
    home: home(6, '澜序婚纱', '爱情见证', 'dorvek', 0, 8),
    storeName: '西湖澜序',
    mark: 'allprods_brand_dorvek',
    productKey: 'dorvek',
    search: { key: 'dorvek', banner: 'long_brand_dorvek', sort: 4 },
    soldIn: 'studioSite',
    isListed: true,
    isCommon: false,
  },
  kids: {
    id: 4,
    name: 'zevakids',
    contentKey: 'zevaKids',
    linkKey: 'zeva_kids',
    storeName: '青禾映儿童',
    mark: 'allprods_brand_kids',
    productKey: 'zeva_kids',
    search: { key: 'zevaKids', banner: 'long_brand_kids', sort: 3 },
    soldIn: 'familyProgram',
    isListed: true,
    isCommon: true,
    cityLabel: '儿童',
  },
  dorve_hanfu: {
    storeName: '澜序国风',
    mark: 'allprods_brand_guofeng',
    productKey: 'dorvek_hanfu',
    search: { key: 'dorvekHanfu', banner: 'long_brand_guofeng', sort: 6 },
    soldIn: 'studioSite',
    isListed: false,
    isCommon: false,
  },
}

const OTHERS: Other[] = [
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
    contentKey: 'xiezhen',
    bannerGroup: 'dorvekPortray',
    home: home(8, '澜序写真', '质感画报', 'studio', -12, 4),
  },
  { code: 'business', id: 6 },
  { code: 'gift-card', id: 7 },
  { code: 'zevare-mart', id: 8 },
  { code: 'pellan', id: 9 },
  { code: 'tindra', id: 10 },
]

export const STORE_TYPES = Object.keys(LINES) as StoreType[]
/** Lines whose stores the app lists. */
export const CITY_STORE_TYPES = STORE_TYPES.filter(line => LINES[line].isListed)
/** Lines whose products are sold in the app. */
export const APP_LINES = STORE_TYPES.filter(line => LINES[line].soldIn === 'app')

export const BRANDS: readonly Brand[] = [...STORE_TYPES.map(code => ({ code, ...LINES[code] })), ...OTHERS]

/** Finds a line by one of its names: `brandBy('linkKey', 'zeva_gold')`. A reply can name lines that are not here. */
export const brandBy = <Key extends keyof Brand>(key: Key, value: Brand[Key]) =>
  value === undefined ? undefined : BRANDS.find(brand => brand[key] === value)

/** The line with this code, if its products are sold in the app. */
export function appLine(code?: string) {
  const line = brandBy('code', code)
  return line?.soldIn === 'app' ? line : undefined
}

/** For services that know only the lines sold in the app. They count all others as 青禾映. */
export const moduleOf = (code?: string) => appLine(code)?.productKey ?? 'zeva_blue'

/** The master line has a look of its own: gold pages, pictures and watermarks. */
export const isGoldLine = (code?: string) => code === 'gold'

/** The family line is booked in a mini program of its own, also from the cart. */
export const isFamilyLine = (code?: string) => code === 'family'
