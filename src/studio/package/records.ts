import { sumBy } from 'es-toolkit'
import { type Amount, listOf, toAmount } from '@/core/replies'
import type { PackageRule } from '../price/records'
import type { Content } from '../product/records'

export interface Discount {
  type: 'price' | 'off'
  price: Amount
}

const DISCOUNT_LABELS: Record<Discount['type'], string> = { price: '立减', off: '折扣' }
const discountText = (discount?: Discount) =>
  discount ? `${DISCOUNT_LABELS[discount.type] ?? ''}¥${toAmount(discount.price)}` : ''

/** A package in a list. */
export interface PackageCardReply {
  packageId: number
  subPackageId: number
  name: string
  minSalePrice?: Amount
  minOriginalPrice?: Amount
  discount?: Discount
  material?: { lists?: Content[] }
}

export type PackageCard = ReturnType<typeof toPackageCard>

export const toPackageCard = (reply: PackageCardReply) => ({
  name: reply.name,
  packageId: reply.packageId,
  subPackageId: reply.subPackageId,
  salePrice: toAmount(reply.minSalePrice),
  originPrice: toAmount(reply.minOriginalPrice),
  img: reply.material?.lists?.[0]?.value ?? '',
  discount: discountText(reply.discount),
})

export interface PackageDetailReply {
  name: string
  material?: {
    samples?: Content[]
    details?: Content[]
    services?: Content[]
    brandServices?: Content[]
    shares?: Content[]
  }
  subPackages?: PackageCardReply[]
}

export const toPackageDetail = ({ name, material = {}, subPackages }: PackageDetailReply) => ({
  name,
  sampleList: (material.samples ?? []).slice(0, 20),
  packageDescList: material.details ?? [],
  serviceDescList: material.brandServices ?? [],
  serviceList: material.services ?? [],
  shareInfo: material.shares ?? [],
  subPackageList: listOf(subPackages, toPackageCard),
})

/** A package with its slots. The customer chooses a product for each. */
export interface SubPackageReply extends PackageCardReply {
  material?: { lists?: Content[]; shares?: Content[] }
  groups?: {
    groupId: number
    name: string
    limit: { minSelect: number; maxSelect: number }
    spus?: {
      spuId: number
      /** The slot's id is 0 if it has products of several groups. */
      groupId?: number | string
      name: string
      minSalePrice?: Amount
      material?: { lists?: Content[] }
    }[]
  }[]
}

export type SubPackageDetail = ReturnType<typeof toSubPackageDetail>

/** The package without the customer's choices, which `store.ts` keeps. */
export function toSubPackageDetail(reply: SubPackageReply) {
  const groups = (reply.groups ?? []).map(({ groupId, name, limit, spus }) => ({
    groupId,
    name,
    minSelect: Number(limit.minSelect),
    maxSelect: Number(limit.maxSelect),
    spuList: listOf(spus, spu => ({
      spuId: spu.spuId,
      groupId: Number(spu.groupId || groupId),
      name: spu.name,
      img: spu.material?.lists?.[0]?.value ?? '',
      originPrice: toAmount(spu.minSalePrice),
    })),
  }))
  return {
    ...toPackageCard(reply),
    minSelect: sumBy(groups, ({ minSelect }) => minSelect),
    maxSelect: sumBy(groups, ({ maxSelect }) => maxSelect),
    groups,
    shareImg: reply.material?.shares?.[0]?.value ?? '',
  }
}

export interface PackageRuleReply {
  packageId: number
  subPackageId: number
  pipe?: { name: string; payload: { decrease?: Amount } }[]
}

export const toPackageRule = ({ packageId, subPackageId, pipe }: PackageRuleReply): PackageRule => ({
  id: subPackageId,
  package_id: packageId,
  rule: { pipe },
})
