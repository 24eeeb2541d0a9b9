import { sumBy } from 'es-toolkit'
import { round2 } from '@/core/money'
import type { Amount } from '@/core/replies'
import { amountsOf } from './amounts'
import { allInOneCalc, type Coupon, type EnginePrice, type EngineStore, type PriceRule } from './engine'
import {
  type CartItem,
  type EngineItem,
  type NodeMap,
  type PackageRule,
  type PricedRecord,
  type PriceNode,
  type PriceResult,
  type PriceRow,
  type PriceSource,
  serviceKey,
} from './records'

const SOURCES: PriceSource[] = ['area', 'holiday', 'workday', 'base']

/** The price row for the wanted kind of day, or the closest one. */
export function rowOf(prices: PriceRow[] = [], wanted?: PriceSource) {
  for (const source of [wanted, ...SOURCES]) {
    const row = prices.find(({ from }) => from === source)
    if (row) return row
  }
}

/**
 * Builds the price nodes of SKUs and their services. Without `source`, all use the first SKU's kind of day.
 */
export function priceNodes(records: readonly PricedRecord[], source?: PriceSource): NodeMap {
  const wanted =
    source ?? records.flatMap(({ prices = [] }) => prices).find(({ from }) => from && from !== 'base')?.from
  const nodes: NodeMap = {}
  for (const record of records) {
    const node = toNode(record, wanted)
    nodes[node.id] = node
    for (const service of record.services ?? []) {
      const serviceNode = toNode(service, wanted)
      nodes[serviceNode.id] = nodes[serviceKey(node.id, serviceNode.id)] = serviceNode
    }
  }
  return nodes
}

const toNode = (record: PricedRecord, wanted?: PriceSource): PriceNode => ({
  id: record.skuId ?? record.serviceId!,
  name: record.name ?? '',
  indexArray: record.indexArray,
  parentId: record.parentId,
  nodeType: record.skuId ? 'product' : 'service',
  minPeopleNum: record.minPeopleNum ?? 1,
  maxPeopleNum: record.maxPeopleNum ?? 1,
  photoNum: record.photoNum ?? 1,
  isEntity: record.type === 'retail',
  price: rowOf(record.prices, wanted),
})

/** The price of one piece of goods. */
export const unitPrice = ({ onlinePrice, sellPrice, buyPrice }: Partial<Record<RetailPrice, Amount>>) =>
  Number(onlinePrice || sellPrice || buyPrice || 0)
type RetailPrice = 'onlinePrice' | 'sellPrice' | 'buyPrice'

interface GoodsRecord {
  skuId: number
  name: string
  unitPrice: number
  /** The most pieces per order. */
  max?: number
  img?: string
}

/** The price node of goods. Pieces take the place of people. */
export const retailNode = ({ skuId, name, unitPrice, max = 99, img = '' }: GoodsRecord) => ({
  id: skuId,
  name,
  minPeopleNum: 1,
  maxPeopleNum: max,
  photoNum: 1,
  isEntity: true,
  mainImg: img,
  price: { originalPrice: unitPrice, price: unitPrice, addPeoplePrice: unitPrice, originalPriceDiscount: 0 },
})

/** Converts cart items from any source for the engine, which prices extra photos by their number. */
export const normalizeItems = (items: readonly CartItem[]): EngineItem[] =>
  items.map(item => {
    const { id, productId, skuId, shopCartId, uuid, jxjyNum = {}, services = [] } = item
    return {
      ...item,
      id: Number(id ?? productId ?? skuId),
      uid: shopCartId || uuid,
      services: services
        .filter(({ type }) => type !== 'jxjy')
        .map(service => ({ ...service, id: Number(service.id ?? service.serviceId) })),
      jxjyNum: Array.isArray(jxjyNum)
        ? { [item.peopleNum]: sumBy(jxjyNum, count => Number(count)) }
        : jxjyNum,
    }
  })

export interface PriceRequest {
  items: readonly CartItem[]
  nodes: NodeMap
  retailNodes?: NodeMap
  rules?: readonly PriceRule[]
  /** The best one is used. */
  coupons?: readonly Coupon[]
  /** Used instead of `coupons`, if it applies. */
  coupon?: Coupon
  packageRules?: readonly PackageRule[]
  store?: EngineStore
}

/** Prices a cart with all discounts. Undefined for an empty cart. */
export function priceCart(request: PriceRequest): PriceResult | undefined {
  const { items, nodes, retailNodes, rules, coupons = [], coupon, packageRules, store } = request
  if (!items.length) return undefined
  const price = allInOneCalc({
    shopCartInfo: normalizeItems(items),
    nodeMap: nodes,
    retailSkuMap: retailNodes,
    storeInfo: store,
    rules,
    packageRules,
  }).calculateByPermanentPackage(coupon ?? coupons)
  return price ? toResult(price, packageRules) : undefined
}

function toResult(price: EnginePrice, packageRules: readonly PackageRule[] = []): PriceResult {
  const { ruleCalcInfo, packageCalcInfo, couponCalcInfo } = price
  const perPerson = sumBy(
    ruleCalcInfo.filter(({ metadata }) => metadata.isHeaderDiscount),
    rule => Number(rule.totalDiscount),
  )
  return {
    price: round2(price.price),
    originalPrice: round2(price.oriPrice),
    totalDiscount: round2(price.oriPrice - price.price),
    ruleDiscount: round2(price.ruleDiscount - perPerson),
    addDiscount: round2(perPerson),
    packageDiscount: round2(price.packageDiscount),
    couponDiscount: round2(price.couponDiscount),
    retailProdPrice: round2(price.retailProdPrice),
    discountRules: ruleCalcInfo.map(({ id }) => id),
    packageRulesList: packageCalcInfo.map(({ id, name = '', totalDiscount, ...applied }) => ({
      ...applied,
      id,
      name,
      discount: totalDiscount,
      packageId: packageRules.find(rule => Number(rule.id) === id)?.package_id,
    })),
    couponId: couponCalcInfo.couponId ?? null,
    couponType: couponCalcInfo.couponType ?? null,
    useCouponProdUids: couponCalcInfo.prodUids ?? [],
    pickDesArr: ruleCalcInfo.flatMap(({ metadata }) => metadata.pick_desc || []),
    discountDes: ruleCalcInfo.flatMap(({ metadata, name }) =>
      [metadata.discount_desc || [], name || []].flat(),
    ),
  }
}

/** The price of a cart without discounts. */
export function plainPrice({
  items,
  nodes,
  retailNodes,
}: Pick<PriceRequest, 'items' | 'nodes' | 'retailNodes'>) {
  const total = sumBy(normalizeItems(items), item => {
    const { base, services } = amountsOf(item, nodes, retailNodes)
    return base + sumBy(services, service => service.amount)
  })
  return round2(total)
}
