import { type Amount, listOf, type Sent, toAmount } from '@/core/replies'
import { settings } from '@/core/settings'
import { BRANDS, LINES, STORE_TYPES, type StoreType } from '../brands/records'
import type { Action } from '../links/records'

/** A picture, video or text. */
export interface Content {
  type?: string
  value: string
  subContents?: { value: string }[]
  action?: Action
}

export interface ProductDetail {
  name: string
  minSalePrice: number
  /** The preselection. */
  skuSelector?: { name: string; defaultSkus?: DefaultSku[] }
  saleStoreIds?: number[]
  material: {
    /** Banner pictures. */
    samples?: Content[]
    details?: Content[]
    services?: Content[]
    brandServices?: Content[]
    /** Icon names with their texts. */
    serviceDeliveryStandards?: Content[]
    shares?: Content[]
  }
}

export type ProductDetailReply = Sent<ProductDetail, 'material', 'minSalePrice'>

export const toProductDetail = ({
  material = {},
  minSalePrice,
  ...product
}: ProductDetailReply): ProductDetail => ({
  ...product,
  material,
  minSalePrice: toAmount(minSalePrice),
})

/** A preselected SKU. */
export interface DefaultSku {
  defaultSkuId: number
  defaultSelectorConditions: string[]
}

/** Cities where products are sold. */
export interface ValidCities {
  cityGroups?: { cities?: { cityId: number }[] }[]
}

export const cityIdsOf = ({ cityGroups = [] }: ValidCities) =>
  cityGroups.flatMap(({ cities = [] }) => cities.map(({ cityId }) => cityId))

/** A search term, from the history or the popular ones. */
export interface SearchWord {
  searchTermId: number | string
  content: string
  /** Whether its delete button is shown. */
  showClose: boolean
}

export interface RecommendedProduct {
  jumpType: 'product' | 'package'
  jumpValue: number | string
  brand: string
  imgHost: string
  imgPath: string
  showPid?: number | string
}

/** The picture of a tab or entry in one of its states. */
interface SceneImage {
  scene: 'default' | 'selected' | 'ceiling'
  url: string
}

export const pictureFor = (images: SceneImage[] = [], wanted: SceneImage['scene']) =>
  images.find(({ scene }) => scene === wanted)?.url

/** A brand line of the all-products tab. */
export interface AllProdBrand {
  brandId: number
  name: string
  images: SceneImage[]
  tags: { tagId: number; name: string }[]
}

export interface AllProdCategory {
  categoryId: number
  name: string
  subName?: string
  images?: SceneImage[]
  action?: Action
  cards: AllProdCard[]
  children?: AllProdCategory[]
}

export type AllProdBrandReply = Sent<AllProdBrand, 'images' | 'tags'>

export const toAllProdBrand = ({ images = [], tags = [], ...brand }: AllProdBrandReply): AllProdBrand => ({
  ...brand,
  images,
  // tags without a name would be empty buttons
  tags: tags.filter(({ name }) => name),
})

export interface AllProdCategoryReply extends Sent<Omit<AllProdCategory, 'children'>, 'cards'> {
  children?: AllProdCategoryReply[]
}

export const toAllProdCategory = ({
  cards = [],
  children,
  ...category
}: AllProdCategoryReply): AllProdCategory => ({
  ...category,
  cards,
  children: children && listOf(children, toAllProdCategory),
})

/** A card that opens a product or another link. */
export interface AllProdCard {
  cardId: number
  image?: { url: string; width: number; height: number }
  action?: Action
}

/** The id of the product that a card opens. */
export const productOf = ({ action }: AllProdCard) => action?.content?.match(/#\/prodDetail\/\w+\/(\w+)/)?.[1]

/** Finds the line to open first. Other pages name it in any of several spellings. */
export function markedBrand(brands: AllProdBrand[], mark: string | null) {
  const line =
    mark && BRANDS.find(({ code, linkKey, contentKey }) => [code, linkKey, contentKey].includes(mark))
  if (!line) return undefined
  return (
    brands.find(({ brandId }) => brandId === line.id) ??
    brands.find(({ name }) => name === (line.name ?? line.home?.name))
  )
}

/** Search results by the line's search key. */
export type SearchReply = Record<
  string,
  {
    categoryId: number
    categoryName: string
    price?: Amount
    host: string
    imgForList: string
    products?: { categoryId: number; productId: number; fullName: string; mainImg: string }[]
  }[]
>

export interface FoundProduct {
  brand: StoreType
  nodeType: 'category' | 'product'
  categoryId: number
  id: number
  name: string
  price: number
  img: string
}

/** The search results of one brand line. */
export interface SearchGroup {
  brand: StoreType
  brandImgSrc: string
  list: FoundProduct[]
}

/** Search results by brand line, in the order of the page. */
export function toSearchGroups(reply: SearchReply | undefined): SearchGroup[] {
  return STORE_TYPES.map(brand => ({ brand, ...LINES[brand].search }))
    .sort((a, b) => a.sort - b.sort)
    .map(({ brand, key, banner }) => ({
      brand,
      brandImgSrc: `${settings.imageHost}/common/brand/${banner}.png`,
      list: listOf(reply?.[key], category => toFoundProducts(category, brand)).flat(),
    }))
}

function toFoundProducts(category: SearchReply[string][number], brand: StoreType): FoundProduct[] {
  const { categoryId, categoryName, host, imgForList, products = [] } = category
  const price = Math.trunc(toAmount(category.price))
  if (!products.length) {
    const img = host + imgForList
    return [{ brand, nodeType: 'category', categoryId, id: categoryId, name: categoryName, price, img }]
  }
  return products.map(product => ({
    brand,
    nodeType: 'product',
    categoryId: product.categoryId,
    // the family line opens products by category id
    id: brand === 'family' ? product.categoryId : product.productId,
    name: product.fullName,
    price,
    img: product.mainImg,
  }))
}

/** A customer's post with photos of a product. */
export interface BuyerPostReply {
  shareOrderId: number
  categoryId: number
  categoryName?: string
  products?: { productName: string }[]
  comment: string
  /** For relative photo addresses. */
  domain: string
  photos?: string[]
  userIcon: string
  userName: string
  userLevel: string
  userId: number
  createdAt?: string
  isCouldDelete: boolean
}

export type BuyerPost = ReturnType<typeof toBuyerPost>

export const toBuyerPost = ({
  shareOrderId,
  categoryName = '',
  products = [],
  domain,
  photos,
  ...post
}: BuyerPostReply) => ({
  ...post,
  id: shareOrderId,
  productName: `${categoryName}-${products.map(({ productName }) => productName).join('-')}`,
  photos: listOf(photos, photo => (photo.includes('http') ? photo : domain + photo)),
})

export interface PhotoCategoriesReply {
  domain: string
  categories?: {
    categoryId: number
    categoryName: string
    categoryHost: string
    categoryImgUrl: string
    products?: { productId: number; productName: string; service?: { serviceId: number; name: string }[] }[]
    photos?: { photoId: number; path: string }[]
  }[]
}

export const toPhotoCategories = (reply?: PhotoCategoriesReply) =>
  listOf(reply?.categories, ({ categoryHost, categoryImgUrl, products = [], photos, ...category }) => ({
    ...category,
    photoHost: reply!.domain,
    categoryUrl: categoryHost + categoryImgUrl,
    products,
    photos: listOf(photos, ({ photoId, path }) => ({ id: photoId, url: path })),
  }))

/** A brand line of the older catalogue. */
export interface ProductTag {
  brandType: string
  name: string
}

/** A category in the older catalogue. */
export interface CatalogueEntry {
  categoryId: number
  name: string
}
