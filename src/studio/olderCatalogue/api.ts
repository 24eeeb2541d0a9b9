import { listOf } from '@/core/replies'
import { read } from '@/core/request'
import type { StoreType } from '../brands/records'
import { type SubPackageNodeReply, toSubPackage } from './subPackage'

const NODES = '/appointment_platform/product/product_package'

type Id = number | string

/** The catalogue of the older model knows two lines only. */
const moduleOf = (storeType?: StoreType) => (storeType === 'gold' ? 'zeva_gold' : 'zeva_blue')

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
