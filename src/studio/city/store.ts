import { defineStore } from 'pinia'
import { sensors } from '@/core/analytics'
import { withoutTokens } from '@/core/navigation/linkTokens'
import type { Params } from '@/core/navigation/table'
import { MINUTE, SECOND, storage } from '@/core/storage'
import { phoneClock } from '@/core/time'
import { CITY_STORE_TYPES, type StoreType } from '../brands/records'
import { fetchAllCityByTypeApi, getNearestCityApi } from './api'
import { getLocation } from './position'
import { type City, type CityChoice, LocationState, NO_CITY } from './records'

/** The last city, for the moments in which a new one is being located. */
const STORED_CITY = 'storageCity'

/** So long the app waits for a phone that is looking for its place. */
export const PATIENCE = 3 * SECOND

let askingForCities: Promise<void> | undefined

interface CityState {
  allCity: City[]
  locationState: LocationState
  /** "lng,lat", empty when unknown. */
  location: string
  /** Where the last search has found the phone; `autoCity` follows once that city's prices and stores are there. */
  located: CityChoice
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
    located: { ...NO_CITY },
    autoCity: { ...NO_CITY },
    userCity: { ...NO_CITY },
    cityBackPage: { name: '' },
    filterCity: false,
    availableCity: [],
  }),
  snapshot: {
    restore: ['allCity', 'location', 'autoCity', 'userCity', 'cityBackPage'],
    write: ({ cityBackPage: { name, query } }) => ({
      cityBackPage: { name, query: query && withoutTokens(query) },
    }),
  },

  getters: {
    locating: state => state.locationState === LocationState.PENDING,
    locateError: state => state.locationState === LocationState.ERROR,
    hotCityList: state => state.allCity.filter(city => city.hot),
    autoLocatedCityName: state => state.located.name || locationText(state.locationState),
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
      return this.currentCity().name || this.autoLocatedCityName
    },

    chooseCity(kind: 'userCity' | 'autoCity', { code, name }: CityChoice) {
      this[kind] = { code, name }
      storage.set(STORED_CITY, { code, name }, 3 * MINUTE)
    },

    async fetchAllCity() {
      if (this.allCity.length) return
      askingForCities ??= fetchAllCityByTypeApi(CITY_STORE_TYPES)
        .then(cities => void (this.allCity = cities))
        .finally(() => (askingForCities = undefined))
      await askingForCities
    },

    /**
     * Finds the city where the customer is, if any. After three seconds the search counts as failed, so that
     * nothing waits for it; what it finds later is noted all the same.
     */
    async autoLocate(): Promise<CityChoice | undefined> {
      const start = phoneClock()
      this.located = { ...NO_CITY }
      this.locationState = LocationState.PENDING
      const patience = setTimeout(() => (this.locationState = LocationState.ERROR), PATIENCE)
      const { lng, lat, adcode: code, city: name } = await getLocation()
      clearTimeout(patience)

      const isFound = !!code && !!name
      if (isFound) {
        this.location = `${lng},${lat}`
        this.located = { code, name }
      }
      this.locationState = isFound ? LocationState.SUCCESS : LocationState.ERROR
      const end = phoneClock()
      sensors.track('city_request_result', {
        request_start_at: start,
        request_end_at: end,
        duration: end - start,
      })
      return isFound ? this.located : undefined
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
