import { groupBy } from 'es-toolkit'
import type { SeriesReply, StorePageReply } from '../../src/studio/store/series'
import { PICTURES, scene } from '../data/pictures'
import type { Product } from '../data/products'
import { offers } from '../data/schedule'
import type { Replies } from '../reply'

/** A store's products, in the groups of the catalogue. */
export const storePage: Replies = {
  'GET /bsc-guide/store/accessWhiteUrls/storeDetail': ({ chain, data }): StorePageReply => {
    const store = chain.stores.find(({ storeId }) => storeId === Number(data.storeId))
    if (!store) return {}
    const products = chain.products.filter(product => offers(chain, store, product))
    const series = Object.entries(groupBy(products, ({ category }) => category)).map(
      ([name, products], index): SeriesReply => ({
        seriesId: index + 1,
        name,
        type: 'category',
        // the family line has store ids of its own
        storeId: store.storeType === 'family' ? store.storeId + 1000 : 0,
        contents: products.map(product => ({
          contentId: product.spuId,
          name: product.name,
          subName: product.text,
          minSalePrice: product.price,
          material: { type: 'image', value: PICTURES + scene(product.setting, 'square') },
          action: { type: 'jump_h5', content: linkTo(product) },
        })),
      }),
    )
    const discounts = chain.discounts.filter(({ storeType }) => storeType === store.storeType)
    return { series, activityContent: discounts.map(({ name }) => name).join('，') }
  },
}

/** The family line sells in its own mini program. */
const linkTo = ({ line, spuId }: Product) =>
  line === 'family'
    ? `/mini-program/#/wxUrlScheme?appName=family_app&query=${encodeURIComponent(`spuId=${spuId}`)}`
    : `/#/prodDetail/${line}/${spuId}/${spuId}`
