import { type Amount, listOf } from '@/core/replies'
import { decreaseOf, type PackageRule } from '../price/records'
import { handleNode, type Product, type RetailSku, toRetailSku } from './product'
import type { NodeReply, RetailReply } from './reply'

export interface SubPackageNodeReply {
  productSubPackageId: number
  productPackageId: number
  name: string
  minPrice?: Amount
  minOriginalPrice?: Amount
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
  retailProductList: RetailSku[]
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
    categoryList: listOf(reply.categoryInfo, node => handleNode(node)!),
    retailProductList: listOf(reply.retailProductInfo, toRetailSku),
    rule: reply.rule,
  }
}
