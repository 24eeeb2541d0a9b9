import { defineStore } from 'pinia'
import { sensors } from '@/core/analytics'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { withoutTokens } from '@/core/navigation/linkTokens'
import type { Params } from '@/core/navigation/table'
import { MINUTE, storage } from '@/core/storage'
import { phoneClock } from '@/core/time'
import { CITY_STORE_TYPES, type StoreType } from '../brands/records'
import { fetchAllCityByTypeApi, getNearestCityApi } from './api'
import { getLocation } from './position'
import { type City, type CityChoice, LocationState, NO_CITY, type Position } from './records'

/** The last city, for the moments in which a new one is being located. */
const STORED_CITY = 'storageCity'

interface CityState {
  allCity: City[]
  locationState: LocationState
  /** "lng,lat", empty when unknown. */
  location: string
  autoCity: CityChoice
  userCity: CityChoice
  /** The page that waits for a city to be chosen. */
  cityBackPage: { name: string; query?: Params }
  filterCity: boolean
  /** Codes, as numbers, of the cities that sell the product in question. */
  availableCity: number[]
}

export const useCity = defineStore('city', {
  state: (): CityState => ({
    allCity: [],
    locationState: LocationState.PENDING,
    location: '',
    autoCity: { ...NO_CITY },
    userCity: { ...NO_CITY },
    cityBackPage: { name: '' },
    filterCity: false,
    availableCity: [],
  }),
  snapshot: {
    restore: ['allCity', 'locationState', 'location', 'autoCity', 'userCity', 'cityBackPage'],
    conceal: ({ cityBackPage: { name, query } }) => ({
      cityBackPage: { name, query: query && withoutTokens(query) },
    }),
  },

  getters: {
    locating: state => state.locationState === LocationState.PENDING,
    locateError: state => state.locationState === LocationState.ERROR,
    hotCityList: state => state.allCity.filter(city => city.hot),
    autoLocatedCityName(state): string {
      const { code, name } = state.autoCity
      return code || name ? name : locationText(state.locationState)
    },
  },

  actions: {
    // the city in use is a function of the clock as well: a remembered one expires

    /** The city that prices, stores and bookings follow: chosen, else located, else remembered. */
    currentCity(): CityChoice {
      const stored = storage.get<CityChoice>(STORED_CITY)
      return [this.userCity, this.autoCity, stored].find(city => city?.code) ?? NO_CITY
    },
    currentCityInfo(): City | undefined {
      const { code } = this.currentCity()
      return code ? this.allCity.find(city => city.code === code) : undefined
    },
    cityText() {
      const { code, name } = this.userCity
      if (code) return name
      if (this.autoCity.code || this.autoCity.name) return this.autoCity.name
      return this.currentCity().name || locationText(this.locationState)
    },

    chooseCity(kind: 'userCity' | 'autoCity', { code, name }: CityChoice) {
      this[kind] = { code, name }
      storage.set(STORED_CITY, { code, name }, 3 * MINUTE)
    },

    async fetchAllCity() {
      if (this.allCity.length) return
      this.allCity = await fetchAllCityByTypeApi(CITY_STORE_TYPES)
    },

    /** Finds the customer's city; fails with "定位失败" when there is none. */
    async autoLocate(known?: Position) {
      const start = phoneClock()
      this.locationState = LocationState.PENDING
      this.autoCity = { ...NO_CITY }
      try {
        const [position] = await Promise.all([known ?? getLocation(), this.fetchAllCity()])
        if (!position.adcode || !position.city || !this.allCity.length) throw new ApiError()
        this.location = `${position.lng},${position.lat}`
        this.chooseCity('autoCity', { code: position.adcode, name: position.city })
        this.locationState = LocationState.SUCCESS
      } catch (failure) {
        ignoreApiError(failure)
        this.locationState = LocationState.ERROR
        throw new ApiError('定位失败')
      } finally {
        const end = phoneClock()
        sensors.track('city_request_result', {
          request_start_at: start,
          request_end_at: end,
          duration: end - start,
        })
      }
    },

    /** The city of a brand line's nearest store, when the customer's place is known. */
    async nearestStoreCity(brand: StoreType): Promise<(City & { distance: number }) | undefined> {
      if (!this.location) return
      const [nearest] = await Promise.all([
        getNearestCityApi({ location: this.location.split(','), brand }),
        this.fetchAllCity(),
      ])
      const city = this.allCity.find(({ code }) => code === String(nearest?.storeCityId))
      return city && nearest ? { ...city, distance: nearest.distance } : undefined
    },

    /** Marks the cities in which the product in question can be bought. */
    async filterHaveProdCity() {
      await this.fetchAllCity()
      this.allCity = this.allCity.map(city => ({
        ...city,
        isHave: this.availableCity.includes(Number(city.code)),
      }))
    },
  },
})

const locationText = (state: LocationState) =>
  state === LocationState.PENDING ? '正在定位' : state === LocationState.ERROR ? '无法获取定位' : ''
