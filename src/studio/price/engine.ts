import { maxBy, sortBy, sumBy } from 'es-toolkit'
import { round2, toCents } from '@/core/money'
import { amountsOf } from './amounts'
import { decreaseOf, type EngineItem, type NodeMap, type PackageRule } from './records'

/**
 * The price calculation. It implements the interface of the studio's own engine, so that replacing this file
 * is enough once that engine is available.
 */

/** A time-limited discount. The caller has checked the time. */
export interface PriceRule {
  id?: number
  name?: string
  /** Default: all products. */
  spuIds?: number[]
  /** Yuan off each product, or a percentage of its price. */
  decrease?: number
  percent?: number
  /** Applies only to products with the weekday price. */
  workdaysOnly?: boolean
  metadata?: {
    /** `decrease` is per person. */
    isHeaderDiscount?: boolean
    pick_desc?: string
    discount_desc?: string
  }
}

/** The fields of a coupon or product card that the engine needs. */
export interface Coupon {
  id: string
  type: string
  /** Yuan; for a "discount_coupon" the tenths of the price that remain, such as 8.5 for 85 %. */
  discount: number
  /** The highest discount in yuan. */
  maxDiscountMoney?: number | string
  detail?: {
    limit?: {
      categoryIdArr?: Uid[]
      productIdArr?: Uid[]
      storeIdArr?: Uid[]
      maxPeople?: number
    }
    /** Also covers services. */
    includeAddtionNode?: boolean
  }
}

export interface EngineStore {
  id?: Uid
  priceArea?: number
  brand?: string
  reservationTime?: string
}

interface EngineInput {
  shopCartInfo: readonly EngineItem[]
  nodeMap: NodeMap
  retailSkuMap?: NodeMap
  storeInfo?: EngineStore
  rules?: readonly PriceRule[]
  packageRules?: readonly PackageRule[]
}

type Uid = number | string

export interface EnginePrice {
  price: number
  oriPrice: number
  ruleDiscount: number
  packageDiscount: number
  couponDiscount: number
  /** The part of `price` for goods. */
  retailProdPrice: number
  ruleCalcInfo: (Applied & { applyId: Uid[]; metadata: NonNullable<PriceRule['metadata']> })[]
  packageCalcInfo: (Applied & { applyUid: Uid[]; applyRetailSkuUid: Uid[] })[]
  couponCalcInfo: { couponId?: string; couponType?: string; prodUids?: Uid[] }
}

interface Applied {
  id: number
  name?: string
  totalDiscount: number
}

/** Prices a cart with the best of several coupons, or with one given coupon if it applies. */
export const allInOneCalc = (input: EngineInput) => ({
  calculateByPermanentPackage(
    coupons: readonly Coupon[] | Coupon | Record<string, never>,
  ): EnginePrice | null {
    if (!input.shopCartInfo.length) return null
    const lines = toLines(input)
    const oriPrice = sumBy(lines, line => line.left + line.retail)
    const ruleCalcInfo = applyRules(lines, input.rules ?? [])
    const packageCalcInfo = applyPackages(lines, input.packageRules ?? [])

    const candidates = Array.isArray(coupons)
      ? (coupons as Coupon[])
      : 'id' in coupons
        ? [coupons as Coupon]
        : []
    const uses = candidates.map(coupon => ({ coupon, cuts: cutsOf(coupon, lines, input.storeInfo) }))
    const best = maxBy(uses, ({ cuts }) => sumBy(cuts, cut => cut.cents))
    const saved = sumBy(best?.cuts ?? [], cut => cut.cents)

    const retail = sumBy(lines, line => line.retail)
    return {
      price: (sumBy(lines, line => line.left) + retail - saved) / 100,
      oriPrice: oriPrice / 100,
      ruleDiscount: sumBy(ruleCalcInfo, discountOf) / 100,
      packageDiscount: sumBy(packageCalcInfo, discountOf) / 100,
      couponDiscount: saved / 100,
      retailProdPrice: retail / 100,
      ruleCalcInfo,
      packageCalcInfo,
      couponCalcInfo:
        best && saved
          ? {
              couponId: best.coupon.id,
              couponType: best.coupon.type,
              prodUids: uidsOf(best.cuts.map(cut => cut.line)),
            }
          : {},
    }
  },
})

/** Calculates a coupon's discount for each product. */
export function couponRuleDiscountCalc(input: EngineInput & { isPermanentPackage: true }) {
  const lines = toLines(input)
  applyPackages(lines, input.packageRules ?? [])
  return {
    calculate: (coupon: Coupon) => ({
      matchedProduct: cutsOf(coupon, lines, input.storeInfo).map(({ line, cents }) => ({
        id: line.skuId,
        canSubPrice: cents / 100,
      })),
    }),
  }
}

/** Calculates the price of each product with its services, and of each service. */
export const ruleDiscountCalc = (input: Pick<EngineInput, 'shopCartInfo' | 'nodeMap' | 'retailSkuMap'>) => ({
  calculate: () => ({
    productSplit: toLines(input).map(({ skuId, left, services }) => ({
      id: skuId,
      totalPrice: left / 100,
      services: services.map(({ id, amount, num }) => ({ id, oriPrice: round2(amount / (num || 1)) })),
    })),
  }),
})

/** A cart item during the calculation. Amounts are cents, to avoid rounding errors. */
interface Line {
  item: EngineItem
  skuId: number
  spuId: number
  isWorkday: boolean
  services: ReturnType<typeof amountsOf>['services']
  /** Price without services. */
  product: number
  /** The rest after the discounts so far. Goods are never discounted. */
  left: number
  retail: number
}

const discountOf = ({ totalDiscount }: Applied) => toCents(totalDiscount)
const uidsOf = (lines: Line[]) => lines.flatMap(({ item }) => item.uid ?? [])

const toLines = ({ shopCartInfo, nodeMap, retailSkuMap }: EngineInput) =>
  shopCartInfo.map((item): Line => {
    const { base, services } = amountsOf(item, nodeMap, retailSkuMap)
    const node = nodeMap[item.id]
    const [retail, addOns] = [true, false].map(isEntity =>
      sumBy(services, service => (service.isEntity === isEntity ? toCents(service.amount) : 0)),
    )
    const product = item.isEntity ? 0 : toCents(base)
    return {
      item,
      skuId: item.id,
      spuId: Number(item.categoryId ?? node?.parentId),
      isWorkday: node?.price?.from === 'workday',
      services,
      product,
      left: product + addOns,
      retail: retail + (item.isEntity ? toCents(base) : 0),
    }
  })

/** Applies the best discount to each product, and the best one per person in addition. */
function applyRules(lines: Line[], rules: readonly PriceRule[]) {
  const used = new Map<PriceRule, { cents: number; lines: Line[] }>()
  for (const line of lines) {
    // packages have a separate discount
    if (line.item.subPackageId) continue
    for (const perPerson of [false, true]) {
      const offers = rules
        .filter(rule => !!rule.metadata?.isHeaderDiscount === perPerson && holdsFor(rule, line))
        .map(rule => ({ rule, cents: Math.min(line.left, saving(rule, line)) }))
        .filter(offer => offer.cents > 0)
      const best = maxBy(offers, offer => offer.cents)
      if (!best) continue
      line.left -= best.cents
      const use = used.get(best.rule) ?? { cents: 0, lines: [] }
      used.set(best.rule, { cents: use.cents + best.cents, lines: [...use.lines, line] })
    }
  }
  return [...used].map(([{ id = 0, name, metadata = {} }, use]) => ({
    id,
    name,
    totalDiscount: use.cents / 100,
    applyId: uidsOf(use.lines),
    metadata,
  }))
}

const holdsFor = ({ spuIds, workdaysOnly }: PriceRule, line: Line) =>
  (!spuIds?.length || spuIds.includes(line.spuId)) && (!workdaysOnly || line.isWorkday)

function saving({ decrease = 0, percent = 0, metadata }: PriceRule, { item, left }: Line) {
  const times = item.num * (metadata?.isHeaderDiscount ? item.peopleNum : 1)
  return toCents(decrease) * times + Math.round((left * percent) / 100)
}

function applyPackages(lines: Line[], rules: readonly PackageRule[]) {
  return rules.flatMap(rule => {
    const members = lines.filter(({ item }) => Number(item.subPackageId) === Number(rule.id))
    const cuts = spread(toCents(decreaseOf(rule.rule)), members, line => line.left)
    if (!cuts.length) return []
    for (const { line, cents } of cuts) line.left -= cents
    const [retail, shooting] = [true, false].map(isEntity =>
      members.filter(({ item }) => !!item.isEntity === isEntity),
    )
    return {
      id: Number(rule.id),
      name: rule.name,
      totalDiscount: sumBy(cuts, cut => cut.cents) / 100,
      applyUid: uidsOf(shooting),
      applyRetailSkuUid: uidsOf(retail),
    }
  })
}

/** A stable order, so that the result does not depend on the order of the cart. */
const inFixedOrder = (lines: Line[]) =>
  sortBy(lines, ['skuId', 'product', 'left', ({ item }) => item.peopleNum, ({ item }) => String(item.uid)])

/**
 * Divides a discount among products in proportion to their prices. Odd cents go to the largest fractions.
 */
function spread(amount: number, lines: Line[], available: (line: Line) => number) {
  const payers = lines.filter(line => available(line) > 0)
  const whole = sumBy(payers, available)
  const taken = Math.min(amount, whole)
  const share = (line: Line) => Math.floor((taken * available(line)) / whole)
  const fraction = (line: Line) => (taken * available(line)) % whole
  const roundedUp = sortBy(inFixedOrder(payers), [line => -fraction(line)]).slice(
    0,
    taken - sumBy(payers, share),
  )
  return payers
    .map(line => ({ line, cents: share(line) + (roundedUp.includes(line) ? 1 : 0) }))
    .filter(cut => cut.cents > 0)
}

function cutsOf({ type, discount, maxDiscountMoney, detail }: Coupon, lines: Line[], store?: EngineStore) {
  const { categoryIdArr, productIdArr, storeIdArr, maxPeople } = detail?.limit ?? {}
  const allows = (ids: Uid[] | undefined, id: Uid | undefined) =>
    !ids?.length || id === undefined || ids.some(allowed => String(allowed) === String(id))
  if (!allows(storeIdArr, store?.id)) return []

  const covered = lines.filter(
    ({ spuId, skuId, item }) =>
      allows(categoryIdArr, spuId) &&
      allows(productIdArr, skuId) &&
      (!maxPeople || item.peopleNum <= maxPeople),
  )
  const payable = (line: Line) =>
    Math.max(0, detail?.includeAddtionNode ? line.left : Math.min(line.left, line.product))

  switch (type) {
    case 'decrease_coupon':
      return spread(toCents(discount), covered, payable)
    case 'discount_coupon': {
      // a missing rate would make everything free
      if (!(discount > 0)) return []
      const saved = Math.round((sumBy(covered, payable) * (10 - discount)) / 10)
      return spread(Math.min(saved, toCents(Number(maxDiscountMoney) || Infinity)), covered, payable)
    }
    // pays for the most expensive product
    case 'product_coupon': {
      const dearest = maxBy(inFixedOrder(covered), payable)
      return dearest ? spread(Infinity, [dearest], payable) : []
    }
    default:
      return []
  }
}
