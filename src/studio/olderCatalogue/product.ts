/*
 * Converts replies of the older catalogue into a tree of categories and products with numeric
 * prices and defaults filled in. handleNode starts a recursion that converts children before their
 * parent, because a category's price comes from its cheapest child that is not goods. That
 * comparison relies on the starting price, which products receive before they are returned.
 * Children that end up without a price are dropped, so a category of goods alone disappears from
 * its parent. The root reply travels down unchanged, as its Christmas fields are copied to each
 * node.
 */
import { minBy, orderBy } from 'es-toolkit'
import { listOf, toAmount } from '@/core/replies'
import { retouchAmount } from '../price/amounts'
import { retailNode, unitPrice } from '../price/price'
import type { GridDiscount, PriceNode, PriceRow, RetouchPrice } from '../price/records'
import { handleNodeExtend, type ProductExtend } from './material'
import type { NodeReply, PriceReply, RetailReply, ServiceGroupReply } from './reply'

interface NodePrice extends PriceRow {
  originalPrice: number
  /** The price in lists. */
  frontPrice: number
  frontOriginalPrice: number
  originalPriceDiscount: number
  addPeoplePrice: number
  jxjyPrice?: RetouchPrice
  /** The lowest price including obligatory options. */
  calcMinPrice?: number
  calcMinOriPrice?: number
}

/** A category or a product of the older catalogue. */
export interface Product extends PriceNode {
  parentId: number
  /**
   * Can be undefined for goods and categories; a product that is not goods gets zeros instead.
   */
  price?: NodePrice
  status?: string
  /** The name of its category. */
  categoryName: string
  ename?: string
  fullName: string
  sort: number
  isProduct: boolean
  isMultiply?: boolean
  isRecommended?: boolean
  brand?: string
  mainImg: string
  imgForShow: string
  extend: ProductExtend
  /** Only on the root. */
  christmasNote?: string
  notBuyChristmasCategory?: boolean
  /**
   * Missing or 0 means that the minimum number of people is preselected.
   */
  defaultPeopleNum?: number
  peopleNumConfig?: { id: number; name: string; minNum: number; maxNum: number }[]
  /** Children without a price are left out. */
  children: Product[]
  childrenIds: number[]
  /**
   * Linked goods, which leave the picks with the last picked product that links them.
   */
  retailProductId?: number[]
  saleStores: number[]
  gonggeServices?: GridServices
  servicesGroups?: ServiceGroup[]
  retailSkus?: RetailSku[]
}

type GridServices = NonNullable<ReturnType<typeof toGridServices>>
type ServiceGroup = ReturnType<typeof toServiceGroup>
export type RetailSku = ReturnType<typeof toRetailSku>

/** Converts a node and everything below it. */
export function handleNode(reply: NodeReply | undefined, categoryName = ''): Product | undefined {
  // The reply is also passed as the root, so a call on a subtree takes the Christmas fields from
  // the top of that subtree.
  return reply ? toProduct(reply, categoryName, reply) : undefined
}

function toProduct(reply: NodeReply, categoryName: string, root: NodeReply): Product {
  const { nodeType, name, host = '' } = reply
  const isProduct = nodeType === 'product'
  const isEntity = !!reply.isEntity
  const extend = handleNodeExtend(reply)
  // Higher sort comes first. The filter needs the finished price of a child, so it runs after the
  // recursive conversion.
  const children = orderBy(
    listOf(reply.children, child => toProduct(child, name, root)).filter(child => child.price),
    ['sort'],
    ['desc'],
  )
  const product: Product = {
    id: Number(reply.productId ?? reply.categoryId),
    parentId: Number(reply.parentId ?? reply.categoryId),
    status: reply.status,
    name,
    categoryName,
    ename: reply.engName,
    fullName: reply.fullName?.replace(/\s*-\s*/, '-') ?? '',
    sort: Number(reply.sort ?? 0),
    indexArray: reply.indexArray,
    nodeType,
    isProduct,
    isEntity,
    minPeopleNum: isEntity ? 1 : (reply.miniPeopleNum ?? 1),
    maxPeopleNum: isEntity ? 1 : (reply.maxPeopleNum ?? 1),
    defaultPeopleNum: reply.defaultPeopleNum,
    peopleNumConfig: reply.peopleNumConfig?.map(({ configId, ...config }) => ({ ...config, id: configId })),
    photoNum: reply.photoNum ?? 0,
    isMultiply: reply.multiple,
    isRecommended: reply.isRecommended,
    brand: reply.module,
    mainImg: reply.mainImg ?? '',
    imgForShow: extend.imgForSelect ?? '',
    extend,
    christmasNote: root.christmasNote,
    notBuyChristmasCategory: root.notBuyChristmasCategory,
    children,
    childrenIds: children.map(({ id }) => id),
    retailProductId: reply.retailProductIds,
    saleStores: reply.saleStores ?? [],
    gonggeServices: isEntity ? undefined : toGridServices(reply),
    servicesGroups: isEntity ? undefined : reply.groupServices?.map(group => toServiceGroup(group, host)),
    retailSkus: reply.retailProductInfo?.map(toRetailSku),
  }
  const price = toNodePrice(reply.price, gridDiscountOf(reply))
  // A product without price data still gets a price object of zeros and so stays in its category,
  // whereas goods without one are dropped. The object { price: 0 } has a key, so toNodePrice
  // cannot return undefined for it.
  if (isProduct && !isEntity) product.price = withStartingPrice(product, price ?? toNodePrice({ price: 0 })!)
  else product.price = !isProduct && children.length ? priceOfCheapest(reply, children) : price
  return product
}

function toNodePrice(reply: PriceReply = {}, gonggePrice?: GridDiscount): NodePrice | undefined {
  // An empty object counts as no price, which is what lets callers drop the node or service.
  if (!Object.keys(reply).length) return undefined
  const { frontendPrice, frontendOriginalPrice, jxjyPrice, addPeoplePrice } = reply
  const price = Number(reply.price ?? frontendPrice ?? 0)
  const originalPrice = Number(reply.originalPrice ?? frontendOriginalPrice ?? 0)
  return {
    price,
    originalPrice,
    frontPrice: Number(frontendPrice ?? 0),
    frontOriginalPrice: Number(frontendOriginalPrice ?? 0),
    originalPriceDiscount: originalPrice - price,
    addPeoplePrice: Number(addPeoplePrice ?? 0),
    gonggePrice,
    ...(jxjyPrice && {
      jxjyPrice: {
        now: Number(jxjyPrice.now ?? 0),
        original: Number(jxjyPrice.original ?? 0),
        addPeople: Number(jxjyPrice.addPeople ?? 0),
        maxPeople: Number(jxjyPrice.maxPeople ?? 0),
        minPeople: Number(jxjyPrice.minPeople ?? 0),
      },
    }),
  }
}

function gridDiscountOf({ gonggeDiscount = [], gonggeServices, price }: NodeReply): GridDiscount | undefined {
  // Without a discount list there is no grid discount, even if the price reply carries its own
  // gonggePrice.
  if (!gonggeDiscount.length) return undefined
  const type = gonggeServices?.type ?? gonggeServices?.gonggePriceType
  // With steps but no type, the price's own gonggePrice is used and the steps are ignored.
  if (!type) return price?.gonggePrice
  // Keys 9 and 12 at 80 and 70 give { 9: 80, 12: 70 }; a repeated key keeps its last discount.
  return { type, discount: Object.fromEntries(gonggeDiscount.map(({ key, discount }) => [key, discount])) }
}

/** If a print is obligatory, the price includes the photos of the smallest one. */
function withStartingPrice({ gonggeServices, photoNum, minPeopleNum }: Product, price: NodePrice): NodePrice {
  const steps = Object.keys(price.gonggePrice?.discount ?? {}).map(Number)
  // Keys are total photo counts: a smallest step of 9 with 6 photos included gives 3 extra. The
  // length check matters because Math.min of nothing is Infinity.
  const extra = gonggeServices?.required && steps.length ? Math.min(...steps) - photoNum : 0
  const retouching = retouchAmount(extra, minPeopleNum, price, photoNum)
  // For one person, 3 extra photos at 50 with an 80 percent step add 120, so a front price of 300
  // starts at 420.
  return {
    ...price,
    calcMinPrice: price.frontPrice + retouching,
    calcMinOriPrice: price.frontOriginalPrice + retouching,
  }
}

/** The price of the cheapest product. Categories without one are left out of the tree. */
function priceOfCheapest(reply: NodeReply, children: Product[]): NodePrice | undefined {
  // Nested categories qualify too, since they carry over the calcMinPrice of their cheapest
  // product.
  const candidates = children.filter(({ isEntity, price }) => !isEntity && price?.calcMinPrice !== undefined)
  const cheapest = minBy(candidates, ({ price }) => price!.calcMinPrice!)?.price
  // The front prices come from the category's own reply: a product at 200 in a category at 199
  // gives price 200 and frontPrice 199. A starting price of 0 falls back to the product's price.
  return (
    cheapest && {
      ...cheapest,
      price: cheapest.calcMinPrice || cheapest.price,
      originalPrice: cheapest.calcMinOriPrice || cheapest.originalPrice,
      frontPrice: Number(reply.frontendPrice ?? 0),
      frontOriginalPrice: Number(reply.frontendOriginalPrice ?? 0),
    }
  )
}

function toGridServices({ gonggeServices, productGongGeConfig = {}, needBuyJxjy, host = '' }: NodeReply) {
  if (!gonggeServices) return undefined
  const { name, configName, gonggePriceType, services } = gonggeServices
  const { explainImg, img = {} } = productGongGeConfig
  // A path that contains '://' stays as it is, others get the host in front, and a missing path
  // gives an empty string.
  const full = (path?: string) => (!path || path.includes('://') ? (path ?? '') : host + path)
  // Since multiple is false, choosing a print replaces the earlier one; needBuyJxjy makes one
  // obligatory.
  return {
    name,
    type: gonggePriceType,
    explainImg: explainImg ? host + explainImg : '',
    explainName: configName || '升级体验说明',
    multiple: false,
    required: !!needBuyJxjy,
    services: listOf(services, service => ({
      key: service.key,
      name: service.name,
      now: toAmount(service.now),
      addPeople: toAmount(service.addPeople),
      jxjyNum: toAmount(service.jxjyNum),
      maxPeople: toAmount(service.maxPeople),
      minPeople: toAmount(service.minPeople),
      img: full(img[service.key]),
    })),
  }
}

/**
 * optionGroupsOf spreads the fields other than id, name and services into its option group, so
 * their names must match OptionGroup.
 */
const toServiceGroup = (group: ServiceGroupReply, host: string) => ({
  id: group.groupServiceId,
  name: group.name,
  multiple: !!group.multiple,
  required: !!group.isRequired,
  explainName: group.skuExplanation?.name ?? '',
  explainImg: group.skuExplanation?.img ? host + group.skuExplanation.img : '',
  services: (group.services ?? []).flatMap(service => {
    const price = toNodePrice(service.price, service.price?.gonggePrice)
    // A service without price data is left out, so it is neither offered nor preselected.
    if (!price) return []
    return {
      id: service.serviceId,
      pid: service.productId,
      name: service.name,
      minPeopleNum: service.miniPeopleNum ?? 1,
      maxPeopleNum: service.maxPeopleNum ?? 1,
      photoNum: service.photoNum ?? 0,
      mainImg: service.mainImg ?? '',
      isEntity: false,
      price,
    }
  }),
})

/**
 * Labels 'red' and 'L' become 'red-L'; when there are none, or they join to an empty string,
 * skuName is used.
 */
export const toRetailSku = (reply: RetailReply) => ({
  ...retailNode({
    skuId: reply.skuId,
    name: reply.labels?.join('-') || reply.skuName || '',
    unitPrice: unitPrice(reply),
    max: reply.maxNum,
    img: (reply.host ?? '') + (reply.skuImage ?? ''),
  }),
  retailProductId: reply.retailProductId,
  retailProductName: reply.retailProductName,
})
