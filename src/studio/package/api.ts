import { listOf } from '@/core/replies'
import { read } from '@/core/request'
import type { ValidCities } from '../product/records'
import {
  type PackageCardReply,
  type PackageDetailReply,
  type PackageRuleReply,
  type SubPackageReply,
  toPackageCard,
  toPackageDetail,
  toPackageRule,
  toSubPackageDetail,
} from './records'

const PACKAGE = '/bsc-guide/package/accessWhiteUrls'
const SUB_PACKAGE = '/bsc-guide/subpackage/accessWhiteUrls'

type Id = number | string

interface PackagePlace {
  packageId: Id
  brand: string
  cityId: Id
  storeId?: Id
}

export const fetchPackageDetailApi = (params: PackagePlace) =>
  read<PackageDetailReply>(`${PACKAGE}/packageBaseDetail`, params).then(toPackageDetail)
export const fetchPackageValidCityApi = (params: { brand: string; packageId: Id }) =>
  read<ValidCities>(`${PACKAGE}/validCityList`, params)

export const fetchSubPackageDetailApi = (params: PackagePlace & { subPackageIds: Id[] }) =>
  read<SubPackageReply[]>(`${SUB_PACKAGE}/subPackageList`, params).then(([first]) =>
    toSubPackageDetail(first),
  )
export const fetchSubPackageValidCityApi = (params: { brand: string; subPackageId: Id }) =>
  read<ValidCities>(`${SUB_PACKAGE}/validCityList`, params)
export const fetchPackageRulesApi = (params: PackagePlace & { subPackageIds: Id[] }) =>
  read<PackageRuleReply[] | undefined>(`${SUB_PACKAGE}/subPackagePriceCalculatorRuleList`, params).then(
    rules => listOf(rules, toPackageRule),
  )

export const fetchRecommendPackageApi = (params: { spuId: Id; cityId: Id; brand: string }) =>
  read<PackageCardReply[] | undefined>(`${SUB_PACKAGE}/recommendSubPackageList`, params).then(cards =>
    listOf(cards, toPackageCard),
  )
