import { groupBy, pickBy } from 'es-toolkit'
import { type Brand, BRANDS, type StoreType } from '../../src/studio/brands/records'
import type { AllProdBrand, AllProdCategory } from '../../src/studio/product/records'
import type { Chain } from '../data'
import { FACES, GROUP_TEXTS, OCCASIONS, SUBGROUPS } from '../data/catalogue'
import { PICTURES, scene } from '../data/pictures'
import type { Product } from '../data/products'
import type { Replies } from '../reply'

export const catalogue: Replies = {
  'GET /bsc-guide/allProduct/getBrandList': ({ chain, data }): AllProdBrand[] =>
    linesIn(chain, Number(data.cityId)).map(({ id = 0, code, storeName: name = '' }) => ({
      brandId: id,
      name,
      images: (['default', 'selected', 'ceiling'] as const).map(state => ({
        scene: state,
        url: PICTURES + scene(FACES[code as StoreType] ?? 'cool/xiaotang', 'avatar'),
      })),
      tags: ['全部', ...occasionsOf(chain, code)].map((name, index) => ({ tagId: id * 100 + index, name })),
    })),

  'GET /bsc-guide/allProduct/getCategoryList': ({ chain, data }): AllProdCategory[] => {
    const brandId = Number(data.brandId)
    const line = BRANDS.find(({ id }) => id === brandId)
    const occasion = occasionsOf(chain, line?.code)[Number(data.tagId) - brandId * 100 - 1]
    const products = chain.products.filter(
      ({ line: code, spuId }) => code === line?.code && (!occasion || OCCASIONS[occasion].includes(spuId)),
    )
    return Object.entries(groupBy(products, ({ category }) => category)).map(([name, products], index) =>
      toCategory(brandId * 100 + index, name, products),
    )
  },
}

/** All lines when the city is unknown. */
const linesIn = (chain: Chain, cityId: number): Brand[] =>
  BRANDS.filter(({ code }) =>
    chain.stores.some(
      ({ storeType, storeCityId }) => storeType === code && (!cityId || storeCityId === cityId),
    ),
  )

const occasionsOf = (chain: Chain, code?: string) =>
  Object.keys(
    pickBy(OCCASIONS, spuIds =>
      chain.products.some(({ line, spuId }) => line === code && spuIds.includes(spuId)),
    ),
  )

function toCategory(categoryId: number, name: string, products: Product[]): AllProdCategory {
  const children = Object.entries(SUBGROUPS[name] ?? {}).flatMap(([name, spuIds], index) => {
    const cards = products.filter(({ spuId }) => spuIds.includes(spuId)).map(toCard)
    return cards.length ? [{ categoryId: categoryId * 100 + index, name, cards }] : []
  })
  return {
    categoryId,
    name,
    subName: GROUP_TEXTS[name],
    cards: children.length ? [] : products.map(toCard),
    children,
  }
}

const toCard = ({ spuId, line, setting, name }: Product): AllProdCategory['cards'][number] => ({
  cardId: spuId,
  image: { url: PICTURES + scene(setting, 'landscape', name), width: 1200, height: 800 },
  action: { type: 'jump_h5', content: `/#/prodDetail/${line}/${spuId}` },
})
