import { listOf } from '@/core/replies'
import { get, read } from '@/core/request'
import type { StoreType } from '../brands/records'
import { type CityReply, type NearestStoreReply, toCity } from './records'

export const fetchAllCityByTypeApi = (storeType: readonly StoreType[]) =>
  read<CityReply[] | undefined>('/appointment_platform/store/store/get_cities', { storeType }).then(cities =>
    listOf(cities, toCity),
  )

export const getNearestCityApi = (params: { location: string[]; brand: StoreType }) =>
  read<NearestStoreReply | undefined>('/appointment_platform/store/store/get_nearest_store', params)

export const getLocationDetailApi = (params: { longitude: string; latitude: string }) =>
  get<{ id: number; name: string }>('/bsc-support/location/detail', params).then(({ id, name }) => ({
    cityId: String(id),
    cityName: name,
  }))
