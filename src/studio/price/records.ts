import { mapValues } from 'es-toolkit'
import { type Amount, toAmount } from '@/core/replies'

/** On which days a price row holds; "area" is the usual price of the store's area. */
export type PriceSource = 'area' | 'holiday' | 'workday' | 'base'

/** What a SKU or a service costs, in yuan. */
export interface PriceRow {
  from?: PriceSource
  price: number
  /** For each person above the fewest. */
  addPeoplePrice?: number
  /** Of one extra retouched photo. */
  jxjyPrice?: number | RetouchPrice
  gonggePrice?: GridDiscount
}

export interface RetouchPrice {
  now: number
  /** For each person above `minPeople`. */
  addPeople?: number
  minPeople?: number
  original?: number
  maxPeople?: number
}

export interface PriceRowReply extends Pick<PriceRow, 'from' | 'gonggePrice'> {
  price: Amount
  addPeoplePrice?: Amount
  jxjyPrice?: Amount | Partial<Record<keyof RetouchPrice, Amount>>
}

/** A row without a price is refused: it must not count as free. */
export function toPriceRow({ price, addPeoplePrice, jxjyPrice, ...row }: PriceRowReply): PriceRow {
  if (price === '' || Number.isNaN(Number(price))) throw new Error(`A price row has the price ${price}`)
  return {
    ...row,
    price: Number(price),
    addPeoplePrice: toAmount(addPeoplePrice),
    jxjyPrice:
      typeof jxjyPrice === 'object'
        ? { ...mapValues(jxjyPrice, toAmount), now: toAmount(jxjyPrice.now) }
        : toAmount(jxjyPrice),
  }
}

/** What extra retouched photos cost less when the order reaches a number of photos. */
export interface GridDiscount {
  /** "reduction": the percentage that is left to pay; "stairs": the yuan taken off, step by step. */
  type: 'reduction' | 'stairs'
  /** By number of photos. */
  discount: Record<string, number>
}

/** A thing with a price: a SKU, a service or a retail article. */
export interface PriceNode {
  id: number
  name: string
  nodeType?: string
  parentId?: number
  indexArray?: unknown
  minPeopleNum: number
  maxPeopleNum: number
  photoNum: number
  /** A retail article. */
  isEntity: boolean
  price?: PriceRow
}

export type NodeMap = Record<number | string, PriceNode>

/** Two SKUs may price one service differently, so each has a node of its own for it. */
export const serviceKey = (skuId: number, serviceId: number) => `${skuId}/${serviceId}`

/** A service as a SKU prices it. Maps from elsewhere know it by its id alone. */
export const serviceNode = (nodes: NodeMap, skuId: number, serviceId: number): PriceNode | undefined =>
  nodes[serviceKey(skuId, serviceId)] ?? nodes[serviceId]

/** What a SKU or service record must carry to become a price node. */
export interface PricedRecord {
  skuId?: number
  serviceId?: number
  name?: string
  /** Services: "retail" is an article of the shop. */
  type?: string
  parentId?: number
  indexArray?: unknown
  minPeopleNum?: number
  maxPeopleNum?: number
  photoNum?: number
  prices?: PriceRow[]
  services?: PricedRecord[]
}

/** One thing to be priced: a SKU with the people, services and photos that were chosen. */
export interface CartItem {
  /** Names the item in the result; `shopCartId` does where there is one. */
  uuid?: string
  shopCartId?: number | string
  /** The SKU, under whichever of the names the record has. */
  id?: number
  productId?: number
  skuId?: number
  num: number
  peopleNum: number
  subjectNum?: Record<string, number>
  /** Extra retouched photos bought as a pack. */
  subjectJxjyNum?: number | Record<string, number>
  /** Extra retouched photos: a list of counts, or a map from the number of people to their sum. */
  jxjyNum?: number[] | Record<string, number>
  isEntity?: boolean
  services?: CartService[]
  /** The product that the SKU belongs to. */
  categoryId?: number
  packageId?: number
  subPackageId?: number
}

export interface CartService {
  id?: number
  serviceId?: number
  servicePackageId?: number
  /** "jxjy" are extra retouched photos, which the item itself counts. */
  type?: string
  name?: string
  image?: string
  isEntity?: boolean
  num: number | Record<string, number>
  peopleNum: number
}

/** A cart item in the one form that the calculations read; see `normalizeItems`. */
export interface EngineItem extends Omit<CartItem, 'services' | 'jxjyNum'> {
  uid?: number | string
  id: number
  services: (CartService & { id: number })[]
  jxjyNum: Record<string, number>
}

/** What a sub-package takes off when everything in it has been chosen. */
export interface PackageRule {
  /** The sub-package. */
  id: number
  package_id?: number
  name?: string
  rule?: { pipe?: { name: string; payload: { decrease?: Amount } }[] }
}

/** In yuan. */
export const decreaseOf = (rule: PackageRule['rule']) =>
  Number(rule?.pipe?.find(({ name }) => name === 'DecreaseApply')?.payload.decrease ?? 0)

/** What the customer sees, and what checkout sends. Amounts in yuan, rounded to the cent. */
export interface PriceResult {
  /** What remains to pay, retail articles included. */
  price: number
  originalPrice: number
  totalDiscount: number
  /** By time-limited rules, without those per person. */
  ruleDiscount: number
  /** By rules per person. */
  addDiscount: number
  packageDiscount: number
  couponDiscount: number
  /** The part of the price that is due for retail articles. */
  retailProdPrice: number
  discountRules: number[]
  packageRulesList: AppliedPackageRule[]
  couponId: string | null
  couponType: string | null
  useCouponProdUids: (number | string)[]
  pickDesArr: string[]
  discountDes: string[]
}

export interface AppliedPackageRule {
  id: number
  packageId?: number
  applyUid: (number | string)[]
  applyRetailSkuUid: (number | string)[]
  discount: number
  name: string
}
