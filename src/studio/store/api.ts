import { listOf, orEmpty } from '@/core/replies'
import { get, read } from '@/core/request'
import type { StoreType } from '../brands/records'
import { handleStoreInfo, type StoreReply, type StoreTypeTab } from './records'
import { type StorePageReply, toSeries } from './series'

export const fetchStoresByCityCode = (params: { cityIds: string[]; storeType: readonly StoreType[] }) =>
  read<StoreReply[] | undefined>('/appointment_platform/store/store/get_store_list_by_city_id', {
    ...params,
    type: 'advanced',
    withVirtualStore: true,
  }).then(stores => listOf(stores, handleStoreInfo).sort((a, b) => b.sort - a.sort))

export const fetchStoreInfoApi = (params: { storeId: number | string }) =>
  get<StoreReply>('/appointment_platform/store/store/get_store_info', params).then(handleStoreInfo)

/** Filters the stores that can shoot all these products. */
export const fetchCanShootStoreApi = (params: { productIds: number[]; storeIds: number[] }) =>
  read<number[] | undefined>('/appointment_platform/store/store/have_same_product_stores', params).then(
    orEmpty,
  )

export const getStoreTypesApi = () =>
  get<Omit<StoreTypeTab, 'name'>[] | undefined>('/appointment_platform/store/store/get_store_types').then(
    types => listOf(types, type => ({ ...type, name: type.storeName })),
  )

export const getStoreProductDetailApi = (storeId: number) =>
  get<StorePageReply>('/bsc-guide/store/accessWhiteUrls/storeDetail', { storeId }).then(
    ({ series, activityContent = '' }) => ({ series: listOf(series, toSeries), activityContent }),
  )
