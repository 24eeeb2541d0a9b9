import { decreaseOf, type PackageRule, type PriceNode } from '../price/records'
import { handleNode, type Product, toRetailSku } from './product'
import type { NodeReply, RetailReply } from './reply'

/** A sub-package of the older catalogue. */
export interface SubPackageNodeReply {
  productSubPackageId: number
  productPackageId: number
  name: string
  minPrice?: number | string
  minOriginalPrice?: number | string
  imgSelect?: { host?: string; imgForSelect?: string }
  categoryInfo?: NodeReply[]
  retailProductInfo?: RetailReply[]
  rule?: PackageRule['rule']
}

export interface SubPackage {
  id: number
  packageId: number
  name: string
  mainImg: string
  imgForShow: string
  price: number
  originalPrice: number
  discount: number
  categoryList: Product[]
  retailProductList: PriceNode[]
  rule?: PackageRule['rule']
}

export function toSubPackage(reply: SubPackageNodeReply): SubPackage {
  const { host = '', imgForSelect = '' } = reply.imgSelect ?? {}
  return {
    id: reply.productSubPackageId,
    packageId: reply.productPackageId,
    name: reply.name,
    mainImg: host + imgForSelect,
    imgForShow: host + imgForSelect,
    price: Number(reply.minPrice ?? 0),
    originalPrice: Number(reply.minOriginalPrice ?? 0),
    discount: decreaseOf(reply.rule),
    categoryList: (reply.categoryInfo ?? []).flatMap(node => handleNode(node) ?? []),
    retailProductList: (reply.retailProductInfo ?? []).map(toRetailSku),
    rule: reply.rule,
  }
}
