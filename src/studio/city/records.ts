import { groupBy } from 'es-toolkit'
import type { StoreType } from '../brands/records'

export interface City {
  /** The back end's numeric id as text. */
  code: string
  name: string
  hot: boolean
  pinyin: string
  storeType: StoreType[]
  /** Whether the current product is sold there. */
  isHave?: boolean
}

export interface CityReply {
  cityId: number
  hot?: boolean
  name: string
  pinyin?: string
  storeType?: StoreType[]
}

export const toCity = ({ cityId, hot, name, pinyin = '', storeType = [] }: CityReply): City => ({
  code: String(cityId),
  hot: !!hot,
  name: name.replace('市', ''),
  pinyin: pinyin.replace(/s$/, ''),
  storeType,
})

/** Groups cities by the first letter of their pinyin. */
export const byLetter = (cities: City[]): [letter: string, cities: City[]][] =>
  Object.entries(groupBy(cities, ({ pinyin }) => (pinyin || 'A')[0].toUpperCase())).sort(([a], [b]) =>
    a < b ? -1 : 1,
  )

/** A chosen, located or remembered city. */
export interface CityChoice {
  code: string
  name: string
}

export const NO_CITY: Readonly<CityChoice> = { code: '', name: '' }

export interface Position {
  lng: string
  lat: string
  /** The city's code; empty outside all cities. */
  adcode: string
  city: string
}

export const NO_POSITION: Readonly<Position> = { lng: '', lat: '', adcode: '', city: '' }

export interface NearestStoreReply {
  storeCityId: number
  storeLocation: string
  /** In kilometres. */
  distance: number
}

export enum LocationState {
  PENDING = 1,
  ERROR = 2,
  SUCCESS = 3,
}
