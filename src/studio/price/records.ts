import { mapValues } from 'es-toolkit'
import { type Amount, toAmount } from '@/core/replies'

/** The days on which a price applies; "area" is the usual price of the store's area. */
export type PriceSource = 'area' | 'holiday' | 'workday' | 'base'

/** The price of a SKU or service, in yuan. */
export interface PriceRow {
  from?: PriceSource
  price: number
  /** Per person above the minimum. */
  addPeoplePrice?: number
  /** Per extra retouched photo. */
  jxjyPrice?: number | RetouchPrice
  gonggePrice?: GridDiscount
}

export interface RetouchPrice {
  now: number
  /** Per person above `minPeople`. */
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

/** Throws when the price is missing, so that nothing counts as free. */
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

/** A discount on extra retouched photos, depending on the number of photos. */
export interface GridDiscount {
  /** "reduction": the percentage that remains; "stairs": yuan off at each step. */
  type: 'reduction' | 'stairs'
  /** By number of photos. */
  discount: Record<string, number>
}

/** Something with a price: a SKU, a service or goods. */
export interface PriceNode {
  id: number
  name: string
  nodeType?: string
  parentId?: number
  indexArray?: unknown
  minPeopleNum: number
  maxPeopleNum: number
  photoNum: number
  /** Goods. */
  isEntity: boolean
  price?: PriceRow
}

export type NodeMap = Record<number | string, PriceNode>

/** The key of a service's node. It includes the SKU, since SKUs can price the same service differently. */
export const serviceKey = (skuId: number, serviceId: number) => `${skuId}/${serviceId}`

/** Falls back to the service's own id, which other sources use as the key. */
export const serviceNode = (nodes: NodeMap, skuId: number, serviceId: number): PriceNode | undefined =>
  nodes[serviceKey(skuId, serviceId)] ?? nodes[serviceId]

/** The fields of a SKU or service that a price node needs. */
export interface PricedRecord {
  skuId?: number
  serviceId?: number
  name?: string
  /** "retail" marks goods. */
  type?: string
  parentId?: number
  indexArray?: unknown
  minPeopleNum?: number
  maxPeopleNum?: number
  photoNum?: number
  prices?: PriceRow[]
  services?: PricedRecord[]
}

/** A SKU with the chosen people, services and photos. */
export interface CartItem {
  /** Identifies the item in the result when it has no `shopCartId`. */
  uuid?: string
  shopCartId?: number | string
  /** The SKU's id. Each source uses one of these three names. */
  id?: number
  productId?: number
  skuId?: number
  num: number
  peopleNum: number
  subjectNum?: Record<string, number>
  /** Extra retouched photos from packs. */
  subjectJxjyNum?: number | Record<string, number>
  /** Extra retouched photos: a list of counts, or their sum by number of people. */
  jxjyNum?: number[] | Record<string, number>
  isEntity?: boolean
  services?: CartService[]
  /** The product of the SKU. */
  categoryId?: number
  packageId?: number
  subPackageId?: number
}

export interface CartService {
  id?: number
  serviceId?: number
  servicePackageId?: number
  /** "jxjy" stands for extra retouched photos, which are priced from `jxjyNum` of the item. */
  type?: string
  name?: string
  image?: string
  isEntity?: boolean
  num: number | Record<string, number>
  peopleNum: number
}

/** A cart item in the engine's format; see `normalizeItems`. */
export interface EngineItem extends Omit<CartItem, 'services' | 'jxjyNum'> {
  uid?: number | string
  id: number
  services: (CartService & { id: number })[]
  jxjyNum: Record<string, number>
}

/** The discount of a complete package. */
export interface PackageRule {
  /** The id of the sub-package. */
  id: number
  package_id?: number
  name?: string
  rule?: { pipe?: { name: string; payload: { decrease?: Amount } }[] }
}

/** In yuan. */
export const decreaseOf = (rule: PackageRule['rule']) =>
  Number(rule?.pipe?.find(({ name }) => name === 'DecreaseApply')?.payload.decrease ?? 0)

/** The price that the customer sees and that checkout sends, in yuan. */
export interface PriceResult {
  /** The amount to pay, including goods. */
  price: number
  originalPrice: number
  totalDiscount: number
  /** From time-limited rules that are not per person. */
  ruleDiscount: number
  /** From rules per person. */
  addDiscount: number
  packageDiscount: number
  couponDiscount: number
  /** The part of `price` for goods. */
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
