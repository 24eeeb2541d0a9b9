/*
 * Converts a package reply into a flat object with defaults for what the reply omits. The
 * sub-packages are converted first, because price, original price and discount are then taken
 * together from the cheapest of them.
 */
import { minBy } from 'es-toolkit'
import { type Amount, listOf, toAmount } from '@/core/replies'
import { handleNodeExtend } from './material'
import type { MaterialReply } from './reply'
import { type SubPackageNodeReply, toSubPackage } from './subPackage'

export interface PackageNodeReply extends MaterialReply {
  productPackageId: number
  name: string
  minPrice?: Amount
  minOriginalPrice?: Amount
  peopleNumConfig?: { minNum?: number; maxNum?: number }
  isMulti?: boolean
  subPackages?: SubPackageNodeReply[]
}

export type Package = ReturnType<typeof toPackage>

/** Its price is that of the cheapest sub-package. */
export function toPackage(reply: PackageNodeReply) {
  const extend = handleNodeExtend(reply)
  // One picture serves both image fields; the cart image is used just when imgForSelect is null or
  // undefined.
  const picture = extend.imgForSelect ?? extend.imgForCart
  const subPackages = listOf(reply.subPackages, toSubPackage)
  // Ties go to the first sub-package; with none, minBy gives undefined and the three values become
  // 0.
  const { price = 0, originalPrice = 0, discount = 0 } = minBy(subPackages, ({ price }) => price) ?? {}
  return {
    id: reply.productPackageId,
    name: reply.name,
    mainImg: picture,
    imgForShow: picture,
    price,
    originalPrice,
    discount,
    minPrice: toAmount(reply.minPrice),
    minOriginalPrice: toAmount(reply.minOriginalPrice),
    minPeopleNum: reply.peopleNumConfig?.minNum ?? 1,
    maxPeopleNum: reply.peopleNumConfig?.maxNum ?? 1,
    multiple: reply.isMulti ?? false,
    extend,
    subPackages,
  }
}
