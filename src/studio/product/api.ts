import { get, post, read } from '@/core/request'
import type { StoreType } from '../brands/records'
import { handleNode, type NodeReply } from '../olderCatalogue'
import {
  type AllProdBrand,
  type AllProdCategory,
  type BuyerPostReply,
  type ProductDetail,
  type RecommendedProduct,
  type SearchReply,
  type SearchWord,
  toBuyerPost,
  toSearchGroups,
  type ValidCities,
} from './records'

const GUIDE = '/project_guide_domain/product/zeva_product'
const PRODUCT = '/appointment_platform/product'
const CONFIG = '/appointment_platform/common/config'

type Id = number | string

/** Where a product is looked at: in a city, perhaps in one of its stores, perhaps for a slot of a package. */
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
  read<ProductDetail>('/bsc-guide/spu/getBaseDetail', params)
export const fetchValidCity = (params: { brand: string; spuId: Id }) =>
  read<ValidCities>('/bsc-guide/spu/accessWhiteUrls/validCityList', params)

export const getAllProdBrands = (cityId: Id) =>
  get<AllProdBrand[] | null>('/bsc-guide/allProduct/getBrandList', { cityId })
export const getAllProdCategories = (params: { brandId: number; cityId: Id; tagId: number }) =>
  get<AllProdCategory[] | null>('/bsc-guide/allProduct/getCategoryList', params)

export const fetchNodeDetailApi = (categoryId: Id, cityId: Id, storeType?: StoreType, channel?: string) =>
  get<NodeReply | null>(`${GUIDE}/area_category_product`, { categoryId, cityId, storeType, channel }).then(
    node => handleNode(node),
  )
export const fetchNodeDetailByStoreApi = (categoryId: Id, storeId: Id) =>
  get<NodeReply | null>(`${GUIDE}/category_product`, { categoryId, storeId }).then(node => handleNode(node))
export const fetchNodeListApi = (categoryIds: Id[], cityId: Id) =>
  read<NodeReply[] | null>(`${GUIDE}/area_category_products`, { categoryIds, cityId }).then(nodes =>
    (nodes ?? []).flatMap(node => handleNode(node) ?? []),
  )
export const fetchProdDetailApi = (storeId: Id, productId: Id) =>
  get<NodeReply | null>(`${PRODUCT}/product/detail_in_store`, { storeId, productId }).then(node =>
    handleNode(node, node?.fullName?.replace(`-${node.name}`, '')),
  )

export const productSearchApi = (params: { name: string; cityId: Id }) =>
  read<SearchReply | null>(`${PRODUCT}/product/product_search`, params).then(toSearchGroups)
/** The stores of the city that have the product. */
export const filterStoreByIdsApi = (params: { cityId: Id; categoryId?: Id; productIds?: Id[] }) =>
  read<unknown[] | null>(`${PRODUCT}/product/have_same_node_storeids`, params)

export const getHistorySearchTermsApi = () =>
  get<Omit<SearchWord, 'showClose'>[] | null>(`${PRODUCT}/search_terms/list`).then(words =>
    (words ?? []).map(word => ({ ...word, showClose: false })),
  )
export const addHistorySearchTermsApi = (content: string) =>
  post<boolean>(`${PRODUCT}/search_terms/create`, { content })
export const deleteHistorySearchTermsApi = (id: Id) => post<boolean>(`${PRODUCT}/search_terms/delete`, { id })
export const deleteAllHistorySearchTermsApi = () => post<boolean>(`${PRODUCT}/search_terms/batch_delete`)

export const getProductHotWordsApi = () =>
  get<{ hotWords?: string[] } | null>(`${CONFIG}/hot_words`).then(reply =>
    (reply?.hotWords ?? []).map((content, index) => ({
      content,
      searchTermId: content + index,
      showClose: false,
    })),
  )
export const getProductDefaultWordApi = () => get<{ defaultWord?: string } | null>(`${CONFIG}/default_word`)
export const getProductRecommendForYouApi = () =>
  get<{ recommendList?: RecommendedProduct[] } | null>(`${CONFIG}/recommend_for_you`)

export const getProductLayerImgApi = (params: { id: Id; type: string }) =>
  get<{ imgHost: string; imgPath: string } | null>(`${PRODUCT}/product/product_layer_img`, params)
export const getCouldPhotoCityApi = (categoryId: Id) =>
  get<number[]>(`${PRODUCT}/product/get_could_photo_city`, { categoryId })

/** What customers have published of a product, which goes by the id of its category here. */
export const fetchShareOrderListApi = (categoryId: number | string, page: number, pageSize: number) =>
  get<{ total: number; data: BuyerPostReply[] | null }>('/appointment_platform/order/share_order/list', {
    categoryId,
    page,
    pageSize,
  }).then(({ total, data }) => ({ total, list: (data ?? []).map(toBuyerPost) }))
