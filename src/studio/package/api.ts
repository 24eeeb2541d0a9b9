import { post } from '@/core/request'
import type { StoreType } from '../brands/records'
import type { ValidCities } from '../product/records'
import {
  type PackageDetailReply,
  type PackageRuleReply,
  type SubPackageNodeReply,
  type SubPackageReply,
  toPackageDetail,
  toPackageRule,
  toSubPackage,
  toSubPackageDetail,
} from './records'

const NODES = '/appointment_platform/product/product_package'
const PACKAGE = '/bsc-guide/package/accessWhiteUrls'
const SUB_PACKAGE = '/bsc-guide/subpackage/accessWhiteUrls'

type Id = number | string

/** The catalogue of the older model knows two lines only. */
const moduleOf = (storeType?: StoreType) => (storeType === 'gold' ? 'zeva_gold' : 'zeva_blue')

export interface PackagePlace {
  packageId: Id
  brand: string
  cityId: Id
  storeId?: Id
}

export const fetchPackageDetailApi = (params: PackagePlace) =>
  post<PackageDetailReply>(`${PACKAGE}/packageBaseDetail`, params).then(toPackageDetail)
export const fetchPackageValidCityApi = (params: { brand: string; packageId: Id }) =>
  post<ValidCities>(`${PACKAGE}/validCityList`, params)

export const fetchSubPackageDetailApi = (params: PackagePlace & { subPackageIds: Id[] }) =>
  post<SubPackageReply[]>(`${SUB_PACKAGE}/subPackageList`, params).then(([first]) =>
    toSubPackageDetail(first),
  )
export const fetchSubPackageValidCityApi = (params: { brand: string; subPackageId: Id }) =>
  post<ValidCities>(`${SUB_PACKAGE}/validCityList`, params)
/** The price rules of a sub-package, as the price calculation takes them. */
export const fetchPackageRulesApi = (params: PackagePlace & { subPackageIds: Id[] }) =>
  post<PackageRuleReply[] | null>(`${SUB_PACKAGE}/subPackagePriceCalculatorRuleList`, params).then(rules =>
    (rules ?? []).map(toPackageRule),
  )

export const fetchPackageByNodeApi = (cityId: Id, storeType: StoreType | undefined, ids: Id[]) =>
  post<SubPackageNodeReply[] | null>(`${NODES}/sub_package_by_area`, {
    cityId,
    module: moduleOf(storeType),
    ids,
    type: 'photographyCategory',
  }).then(packages => (packages ?? []).map(toSubPackage))
export const fetchPackageByNodeAndStoreApi = (storeId: Id, ids: Id[]) =>
  post<SubPackageNodeReply[] | null>(`${NODES}/package_by_node`, {
    storeId,
    ids,
    type: 'photographyCategory',
  }).then(packages => (packages ?? []).map(toSubPackage))
