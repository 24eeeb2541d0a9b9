import { keyBy } from 'es-toolkit'
import { randomId } from '@/core/random'
import { plainPrice, retailNode } from '../price/price'
import type { CartItem, NodeMap } from '../price/records'
import type { Product } from './product'

/** All products and services below a node, by id. */
export function handleNodeMapOneNode(product: Product | undefined) {
  const products = !product ? [] : product.isProduct ? [product] : [product, ...product.children]
  const groups = products.flatMap(({ servicesGroups }) => servicesGroups ?? [])
  const productMap = keyBy(products, ({ id }) => id)
  return {
    /** For price lookups. */
    nodeMap: {
      ...keyBy(
        groups.flatMap(({ services }) => services),
        ({ id }) => id,
      ),
      ...productMap,
    } as NodeMap,
    productMap,
    serviceGroupMap: keyBy(groups, ({ id }) => id),
    retailSkuMap: keyBy(
      products.flatMap(({ name, retailSkus }) =>
        (retailSkus ?? []).map(sku => ({ ...sku, productName: name })),
      ),
      ({ id }) => id,
    ),
  }
}

type Entry = CartItem & { hidden?: boolean }

/** A product in a cart. */
export interface ShopCartProd extends Product {
  shopCartId: number | string
  shopCart: Entry
  /** Undefined for hidden entries. */
  calcPrice?: number
  productNote: string
  imgForSelect: string
}

export function handleShopCartData(product: Product, item: Entry): ShopCartProd {
  const { nodeMap, retailSkuMap } = handleNodeMapOneNode(product)
  const known = product as Partial<ShopCartProd>
  const shopCartId = known.shopCartId ?? randomId(16)
  const shopCart = known.shopCart ?? { ...item, shopCartId }
  return {
    ...product,
    shopCartId,
    shopCart,
    calcPrice: item.hidden
      ? undefined
      : plainPrice({ items: [item], nodes: nodeMap, retailNodes: retailSkuMap }),
    productNote: productNote(product, item),
    imgForSelect: pictureOf(product, item),
  }
}

const photoCounts = ({ jxjyNum = [] }: CartItem) => Object.values(jxjyNum)
const gridServiceFor = ({ gonggeServices }: Product, count: number) =>
  gonggeServices?.services.find(({ jxjyNum }) => jxjyNum === count)

/** The product's name with its chosen options. */
function productNote(product: Product, item: CartItem) {
  const options = product.isEntity
    ? (product.retailSkus ?? [])
    : (product.servicesGroups ?? []).flatMap(({ services }) => services)
  const names = [
    product.name,
    ...(item.services ?? []).map(({ serviceId }) => options.find(({ id }) => id === serviceId)?.name),
    ...(product.isEntity ? [] : photoCounts(item).map(count => gridServiceFor(product, count)?.name)),
  ]
  return names.filter(Boolean).join('-')
}

function pictureOf(product: Product, item: CartItem) {
  const [count] = photoCounts(item)
  if (count) return gridServiceFor(product, count)?.img || product.mainImg
  const services = (product.servicesGroups ?? []).flatMap(group => group.services)
  return services.find(({ id }) => id === item.services?.[0]?.serviceId)?.mainImg || product.mainImg
}

/** Price nodes of the goods in a cart. */
export const handleShopCartRetailSkusToSkuMap = (
  skus: {
    skuId: number
    skuName: string
    retailProductId: number
    retailProductName: string
    calcPrice?: number
  }[],
): NodeMap =>
  keyBy(
    skus.map(({ skuId, skuName, calcPrice = 0, retailProductId, retailProductName }) => ({
      ...retailNode({ skuId, name: skuName, unitPrice: calcPrice }),
      retailProductId,
      retailProductName,
    })),
    ({ id }) => id,
  )
