import { uniqBy } from 'es-toolkit'
import { sumMoney } from '../../src/core/money'
import type { NodeReply, PackageNodeReply, SubPackageNodeReply } from '../../src/studio/olderCatalogue'
import type { CartItem } from '../../src/studio/price/records'
import type { Chain } from '../data'
import { PACKAGE_GOODS, TRAITS } from '../data/olderCatalogue'
import type { Package, SubPackage } from '../data/packages'
import { PICTURES, scene } from '../data/pictures'
import { variantOfSku } from '../data/products'
import { offers, type Store } from '../data/schedule'
import type { Replies } from '../reply'
import { toNode, toRetailReply } from './olderNodes'
import { packageBy, pipeOf, subPackagesWith, toCard } from './package'
import { citiesOf, productBy } from './product'

const NODES = '/project_guide_domain/product/zeva_product'
const PRODUCT = '/appointment_platform/product/product'
const PACKAGES = '/appointment_platform/product/product_package'

/** The most shoots that fit into one day. */
const MOST_SHOOTS = 5

export const olderCatalogue: Replies = {
  [`GET ${NODES}/area_category_product`]: ({ chain, data }) =>
    nodeIn(chain, data.categoryId, store => store.storeCityId === Number(data.cityId)),
  [`GET ${NODES}/category_product`]: ({ chain, data }) =>
    nodeIn(chain, data.categoryId, store => store.storeId === Number(data.storeId)),
  [`POST ${NODES}/area_category_products`]: ({ chain, data }) =>
    (data.categoryIds as number[]).flatMap(
      id => nodeIn(chain, id, store => store.storeCityId === Number(data.cityId)) ?? [],
    ),
  [`GET ${PRODUCT}/detail_in_store`]: ({ chain, data }) => {
    const id = Number(data.productId)
    const found = variantOfSku(chain.products, id)
    return found && toNode(found.product).children?.find(({ productId }) => productId === id)
  },
  [`GET ${PRODUCT}/get_could_photo_city`]: ({ chain, data }) =>
    citiesOf(chain, productBy(chain, data.categoryId)?.line).cityGroups[0].cities.map(({ cityId }) => cityId),
  [`GET ${PRODUCT}/product_layer_img`]: ({ chain, data }) => {
    const product = productBy(chain, data.id)
    const greeting = product && TRAITS[product.spuId]?.greeting
    return greeting ? { imgHost: PICTURES, imgPath: scene(product.setting, 'portrait', greeting) } : undefined
  },
  [`POST ${PRODUCT}/check_product_could_occupy`]: ({ data }) =>
    (data.productGroup as CartItem[]).filter(({ isEntity }) => !isEntity).length <= MOST_SHOOTS,

  [`POST ${PACKAGES}/sub_package_by_area`]: ({ chain, data }) => recommended(chain, data.ids),
  [`POST ${PACKAGES}/package_by_node`]: ({ chain, data }) => recommended(chain, data.ids),
  [`GET ${PACKAGES}/package_info`]: ({ chain, data }) =>
    toPackageNode(chain, packageBy(chain, data.packageId)),
  [`GET ${PACKAGES}/package_info_by_area`]: ({ chain, data }) =>
    toPackageNode(chain, packageBy(chain, data.packageId)),
  [`GET ${PACKAGES}/package_list_by_store`]: ({ chain, data }) => {
    const store = chain.stores.find(({ storeId }) => storeId === Number(data.storeId))
    return chain.packages
      .filter(({ line }) => line === store?.storeType)
      .map(found => toPackageNode(chain, found))
  },
}

/** Undefined when none of the stores offers the category. */
function nodeIn(chain: Chain, id: unknown, isIncluded: (store: Store) => boolean) {
  const product = productBy(chain, id)
  const isOffered = product && chain.stores.some(store => isIncluded(store) && offers(chain, store, product))
  return isOffered ? toNode(product) : undefined
}

const recommended = (chain: Chain, ids: unknown[]) =>
  subPackagesWith(chain, ids).map(([found, entry]) => toSubPackageNode(chain, found, entry))

const toPackageNode = (chain: Chain, found: Package): PackageNodeReply => ({
  productPackageId: found.packageId,
  name: found.name,
  host: PICTURES,
  productImgForInfo: { imgForSelect: scene(found.setting, 'wide') },
  subPackages: found.subPackages.map(entry => toSubPackageNode(chain, found, entry)),
})

function toSubPackageNode(chain: Chain, found: Package, entry: SubPackage): SubPackageNodeReply {
  const { minSalePrice, minOriginalPrice } = toCard(chain, found, entry)
  const skuId = PACKAGE_GOODS[entry.subPackageId]
  const goods = skuId ? [toRetailReply(skuId, entry.setting)] : []
  const withGoods = (price: unknown) => sumMoney(Number(price), ...goods.map(sku => Number(sku.onlinePrice)))
  return {
    productSubPackageId: entry.subPackageId,
    productPackageId: found.packageId,
    name: entry.name,
    minPrice: withGoods(minSalePrice),
    minOriginalPrice: withGoods(minOriginalPrice),
    imgSelect: { host: PICTURES, imgForSelect: scene(entry.setting, 'wide') },
    categoryInfo: entry.slots.map(slot => toSlotNode(chain, slot)),
    retailProductInfo: goods,
    rule: { pipe: pipeOf(entry) },
  }
}

/** Merges all alternatives of a slot into one category; their styles keep the full names. */
function toSlotNode(chain: Chain, { name, spuIds }: SubPackage['slots'][number]): NodeReply {
  const nodes = spuIds.map(spuId => toNode(productBy(chain, spuId)!))
  if (nodes.length === 1) return { ...nodes[0], name }
  const children = uniqBy(
    nodes.flatMap(node => node.children ?? []),
    ({ productId }) => productId,
  )
  return {
    ...nodes[0],
    name,
    children: children.map((child, index) => ({ ...child, name: child.fullName!, sort: -index })),
  }
}
