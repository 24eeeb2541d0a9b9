import { listOf } from '@/core/replies'
import { get, read } from '@/core/request'
import { moduleOf, type StoreType } from '../brands/records'
import { type PackageNodeReply, toPackage } from './package'
import { type SubPackageNodeReply, toSubPackage } from './subPackage'

const NODES = '/appointment_platform/product/product_package'

type Id = number | string

export const fetchPackageByNodeApi = (cityId: Id, storeType: StoreType | undefined, ids: Id[]) =>
  read<SubPackageNodeReply[] | undefined>(`${NODES}/sub_package_by_area`, {
    cityId,
    module: moduleOf(storeType),
    ids,
    type: 'photographyCategory',
  }).then(packages => listOf(packages, toSubPackage))
export const fetchPackageByNodeAndStoreApi = (storeId: Id, ids: Id[]) =>
  read<SubPackageNodeReply[] | undefined>(`${NODES}/package_by_node`, {
    storeId,
    ids,
    type: 'photographyCategory',
  }).then(packages => listOf(packages, toSubPackage))

export const fetchPackageInfoByCityApi = (cityId: Id, packageId: Id, storeType?: StoreType) =>
  get<PackageNodeReply>(`${NODES}/package_info_by_area`, {
    cityId,
    module: moduleOf(storeType),
    packageId,
  }).then(toPackage)
export const fetchPackageInfoByStoreApi = (storeId: Id, packageId: Id) =>
  get<PackageNodeReply>(`${NODES}/package_info`, { storeId, packageId }).then(toPackage)
export const getStorePackageListByStoreApi = (params: { storeId: Id }) =>
  get<PackageNodeReply[] | undefined>(`${NODES}/package_list_by_store`, params).then(packages =>
    listOf(packages, toPackage),
  )
