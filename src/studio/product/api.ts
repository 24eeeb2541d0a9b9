import { ignoreApiError } from '@/core/apiError'
import { listOf, orEmpty, type Rows, toPage } from '@/core/replies'
import { get, post, read } from '@/core/request'
import type { StoreType } from '../brands/records'
import { handleNode, type NodeReply } from '../olderCatalogue'
import {
  type AllProdBrandReply,
  type AllProdCategoryReply,
  type BuyerPostReply,
  type CatalogueEntry,
  type PhotoCategoriesReply,
  type ProductDetailReply,
  type ProductTag,
  type RecommendedProduct,
  type SearchReply,
  type SearchWord,
  toAllProdBrand,
  toAllProdCategory,
  toBuyerPost,
  toPhotoCategories,
  toProductDetail,
  toSearchGroups,
  type ValidCities,
} from './records'

const GUIDE = '/project_guide_domain/product/zeva_product'
const PRODUCT = '/appointment_platform/product'
const CONFIG = '/appointment_platform/common/config'
const POSTS = '/appointment_platform/order/share_order'

type Id = number | string

/** The city and, where given, the store or package slot for which a product is shown. */
export interface ProductPlace {
  spuId: Id
  brand: string
  cityId: Id
  storeId?: Id
  packageId?: Id
  subPackageId?: Id
  subPackageGroupId?: Id
}

export const fetchProductBaseDetailApi = (params: ProductPlace) =>
  read<ProductDetailReply>('/bsc-guide/spu/getBaseDetail', params).then(toProductDetail)
export const fetchValidCity = (params: { brand: string; spuId: Id }) =>
  read<ValidCities>('/bsc-guide/spu/accessWhiteUrls/validCityList', params)

export const getAllProdBrands = (cityId: Id) =>
  get<AllProdBrandReply[] | undefined>('/bsc-guide/allProduct/getBrandList', { cityId }).then(brands =>
    listOf(brands, toAllProdBrand),
  )
export const getAllProdCategories = (params: { brandId: number; cityId: Id; tagId: number }) =>
  get<AllProdCategoryReply[] | undefined>('/bsc-guide/allProduct/getCategoryList', params).then(categories =>
    listOf(categories, toAllProdCategory),
  )

export const getProductTagsApi = (params: { cityId: Id }) =>
  get<Omit<ProductTag, 'name'>[] | undefined>(`${PRODUCT}/product/get_product_tags`, params)
    .catch(ignoreApiError)
    .then(tags => listOf(tags, (tag): ProductTag => ({ ...tag, name: tag.brandType })))
export const getCatalogueListApi = (params: { brand: string; cityId: Id }) =>
  get<CatalogueEntry[] | undefined>(`${PRODUCT}/product/get_catalogue_list`, params).then(orEmpty)

export const fetchNodeDetailApi = (categoryId: Id, cityId: Id, storeType?: StoreType, channel?: string) =>
  get<NodeReply | undefined>(`${GUIDE}/area_category_product`, {
    categoryId,
    cityId,
    storeType,
    channel,
  }).then(node => handleNode(node))
export const fetchNodeDetailByStoreApi = (categoryId: Id, storeId: Id) =>
  get<NodeReply | undefined>(`${GUIDE}/category_product`, { categoryId, storeId }).then(node =>
    handleNode(node),
  )
export const fetchNodeListApi = (categoryIds: Id[], cityId: Id) =>
  read<NodeReply[] | undefined>(`${GUIDE}/area_category_products`, { categoryIds, cityId }).then(nodes =>
    listOf(nodes, node => handleNode(node)!),
  )
export const fetchProdDetailApi = (storeId: Id, productId: Id) =>
  get<NodeReply | undefined>(`${PRODUCT}/product/detail_in_store`, { storeId, productId }).then(node =>
    handleNode(node, node?.fullName?.replace(`-${node.name}`, '')),
  )

export const productSearchApi = (params: { name: string; cityId: Id }) =>
  read<SearchReply | undefined>(`${PRODUCT}/product/product_search`, params).then(toSearchGroups)
export const filterStoreByIdsApi = (params: { cityId: Id; categoryId?: Id; productIds?: Id[] }) =>
  read<{ storeId: number }[] | undefined>(`${PRODUCT}/product/have_same_node_storeids`, params)

export const getHistorySearchTermsApi = () =>
  get<Omit<SearchWord, 'showClose'>[] | undefined>(`${PRODUCT}/search_terms/list`).then(words =>
    listOf(words, word => ({ ...word, showClose: false })),
  )
export const addHistorySearchTermsApi = (content: string) =>
  post<boolean>(`${PRODUCT}/search_terms/create`, { content })
export const deleteHistorySearchTermsApi = (id: Id) => post<boolean>(`${PRODUCT}/search_terms/delete`, { id })
export const deleteAllHistorySearchTermsApi = () => post<boolean>(`${PRODUCT}/search_terms/batch_delete`)

export const getProductHotWordsApi = () =>
  get<{ hotWords?: string[] } | undefined>(`${CONFIG}/hot_words`).then(reply =>
    orEmpty(reply?.hotWords).map((content, index) => ({
      content,
      searchTermId: content + index,
      showClose: false,
    })),
  )
export const getProductDefaultWordApi = () =>
  get<{ defaultWord?: string } | undefined>(`${CONFIG}/default_word`)
export const getProductRecommendForYouApi = () =>
  get<{ recommendList?: RecommendedProduct[] } | undefined>(`${CONFIG}/recommend_for_you`)

export const getProductLayerImgApi = (params: { id: Id; type: string }) =>
  get<{ imgHost: string; imgPath: string } | undefined>(`${PRODUCT}/product/product_layer_img`, params)
export const getCouldPhotoCityApi = (categoryId: Id) =>
  get<number[]>(`${PRODUCT}/product/get_could_photo_city`, { categoryId })

/** Customers' posts about a product. Here products are identified by their category id. */
export const fetchShareOrderListApi = (categoryId: number | string, page: number, pageSize: number) =>
  get<Rows<BuyerPostReply> | undefined>(`${POSTS}/list`, {
    categoryId,
    page,
    pageSize,
  }).then(toPage(toBuyerPost))
/** @unused */
export const shareOrderData = (params: { orderNum: string }) =>
  get<PhotoCategoriesReply | undefined>(`${POSTS}/categories`, params).then(toPhotoCategories)
/** @unused */
export const setShareOrder = (params: { orderNum: string; shareData: object[] }) =>
  post<boolean>(`${POSTS}/create`, params)
/** @unused */
export const deleteShareOrderApi = (shareId: Id) => post<boolean>(`${POSTS}/delete`, { shareId })
/**
 * Checks a text before publication.
 * @unused
 */
export const identifyText = (params: { content: string }) =>
  read<boolean>('/appointment_platform/common/common/identify_text', params)
