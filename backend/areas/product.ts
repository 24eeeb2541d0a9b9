import { uniq } from 'es-toolkit'
import { BRANDS, type StoreType } from '../../src/studio/brands/records'
import type {
  ProductDetail,
  RecommendedProduct,
  SearchReply,
  SearchWord,
  ValidCities,
} from '../../src/studio/product/records'
import type { SkuSelector } from '../../src/studio/sku/records'
import type { Chain } from '../data'
import { PICTURES, scene } from '../data/pictures'
import type { Product } from '../data/products'
import { offers } from '../data/schedule'
import { selectorOf, settingOf } from '../data/selectors'
import { type Call, customerOf, Refusal, type Replies } from '../reply'
import { materialOf } from './detail'

const CONFIG = 'GET /appointment_platform/common/config'
const WORDS = '/appointment_platform/product/search_terms'

export const product: Replies = {
  'POST /bsc-guide/spu/getBaseDetail': (call): ProductDetail => {
    const product = requireOnSale(call)
    const { name, price } = product
    return {
      name,
      minSalePrice: price,
      skuSelector: { name: selectorOf(product).name },
      saleStoreIds: call.chain.stores
        .filter(store => offers(call.chain, store, product))
        .map(({ storeId }) => storeId),
      material: materialOf(product),
    }
  },

  'POST /bsc-guide/sku/getSkuSelectorDetail': (call): SkuSelector => {
    const earlier = call.data.defaultSkus as { defaultSkuId: number; defaultSelectorConditions: string[] }[]
    if (earlier?.some(sku => !sku.defaultSelectorConditions.length)) throw new Refusal('请重新选择')
    return selectorOf(
      requireOnSale(call),
      earlier?.map(({ defaultSkuId, defaultSelectorConditions }) => ({
        defaultSkuId,
        defaultConditions: defaultSelectorConditions,
      })),
    )
  },

  'POST /bsc-guide/spu/accessWhiteUrls/validCityList': ({ chain, data }): ValidCities =>
    citiesOf(chain, productBy(chain, data.spuId)?.line),

  'POST /appointment_platform/product/product/product_search': ({ chain, data }): SearchReply => {
    const found = chain.products.filter(product => fullText(product).includes(data.name))
    return Object.fromEntries(
      BRANDS.flatMap(({ code, search }) =>
        search ? [[search.key, found.filter(({ line }) => line === code).map(toSearchResult)]] : [],
      ),
    )
  },
  'POST /appointment_platform/product/product/have_same_node_storeids': ({ chain, data }) => {
    const id = data.categoryId ?? data.productIds[0]
    const product = chain.products.find(
      ({ spuId, variants }) => spuId === id || variants.some(({ skuId }) => skuId === id),
    )
    return chain.stores.filter(
      store => store.storeCityId === Number(data.cityId) && product && offers(chain, store, product),
    )
  },

  [`${CONFIG}/hot_words`]: () => ({ hotWords: ['证件照', '形象照', '全家福', '毕业照', '写真'] }),
  [`${CONFIG}/default_word`]: () => ({ defaultWord: '最美证件照' }),
  [`${CONFIG}/recommend_for_you`]: ({ chain }): { recommendList: RecommendedProduct[] } => ({
    recommendList: [1004, 1003, 2001, 1007].map(spuId => {
      const { line, setting, name, text } = productBy(chain, spuId)!
      return {
        jumpType: 'product',
        jumpValue: spuId,
        showPid: spuId,
        brand: `zeva_${line}`,
        imgHost: PICTURES,
        imgPath: scene(setting, 'story', `${name}~${text}`),
      }
    }),
  }),

  [`GET ${WORDS}/list`]: (call): Omit<SearchWord, 'showClose'>[] => customerOf(call).productWords,
  [`POST ${WORDS}/create`]: call => {
    const customer = customerOf(call)
    const content = String(call.data.content)
    const others = customer.productWords.filter(word => word.content !== content)
    const searchTermId = Math.max(0, ...customer.productWords.map(word => word.searchTermId)) + 1
    customer.productWords = [{ searchTermId, content }, ...others]
    return true
  },
  [`POST ${WORDS}/delete`]: call => {
    const customer = customerOf(call)
    const id = Number(call.data.id)
    customer.productWords = customer.productWords.filter(({ searchTermId }) => searchTermId !== id)
    return true
  },
  [`POST ${WORDS}/batch_delete`]: call => {
    customerOf(call).productWords = []
    return true
  },

  'GET /appointment_platform/product/product/get_product_tags': ({ chain, data }) =>
    uniq(
      chain.stores
        .filter(({ storeCityId }) => storeCityId === Number(data.cityId))
        .map(({ storeType }) => storeType),
    ).map(brandType => ({ brandType })),
  'GET /appointment_platform/product/product/get_catalogue_list': ({ chain, data }) =>
    chain.products
      .filter(({ line }) => line === data.brand)
      .map(({ spuId, name }) => ({ categoryId: spuId, name })),
}

export const productBy = (chain: Chain, spuId: unknown) =>
  chain.products.find(product => product.spuId === Number(spuId))

/** Refuses a product that the city or store does not sell. */
function requireOnSale({ chain, data }: Call): Product {
  const product = productBy(chain, data.spuId)
  if (!product) throw new Refusal('产品已下架', 'S044SPU101')
  const stores = chain.stores.filter(store => offers(chain, store, product))
  if (!stores.some(({ storeCityId }) => storeCityId === Number(data.cityId)))
    throw new Refusal('所在城市暂不可拍', 'S044SPU102')
  if (data.storeId && !stores.some(({ storeId }) => storeId === Number(data.storeId)))
    throw new Refusal('所选门店暂不可拍', 'S044SPU103')
  return product
}

export function citiesOf(chain: Chain, line?: StoreType) {
  const stores = chain.stores.filter(({ storeType }) => storeType === line)
  const cityIds = [...new Set(stores.map(({ storeCityId }) => storeCityId))]
  return { cityGroups: [{ cities: cityIds.map(cityId => ({ cityId })) }] }
}

const fullText = ({ category, name, variants }: Product) =>
  [category, name, ...variants.map(variant => variant.name)].join(' ')

const toSearchResult = ({ spuId, name, price, setting, variants }: Product): SearchReply[string][number] => ({
  categoryId: spuId,
  categoryName: name,
  price,
  host: PICTURES,
  imgForList: scene(setting, 'square'),
  products: variants.slice(0, 3).map((variant, index) => ({
    categoryId: spuId,
    productId: variant.skuId,
    fullName: `${name}-${variant.name}`,
    mainImg: PICTURES + scene(settingOf({ setting, variants }, index), 'square'),
  })),
})
