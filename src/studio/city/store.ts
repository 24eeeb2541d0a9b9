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

/** The last city, used while the position is being determined. */
const STORED_CITY = 'storageCity'

/** How long the app's start waits for the phone's position, in ms. */
export const LOCATE_TIMEOUT = 3 * SECOND

let loadingCities: Promise<void> | undefined

interface CityState {
  allCity: City[]
  locationState: LocationState
  /** "lng,lat"; empty when unknown. */
  location: string
  /** The located city. `autoCity` follows after its prices and stores are loaded. */
  located: CityChoice
  autoCity: CityChoice
  userCity: CityChoice
  /** The page that needs a city. */
  cityBackPage: { name: string; query?: Params }
  filterCity: boolean
  /** Numeric codes of the cities that sell the current product. */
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
    drafts: ['cityBackPage'],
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
    // actions instead of getters, because a remembered city expires

    /**
     * The city for prices, stores and bookings: the chosen one, else the located, else the remembered one.
     */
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
      loadingCities ??= fetchAllCityByTypeApi(CITY_STORE_TYPES)
        .then(cities => void (this.allCity = cities))
        .finally(() => (loadingCities = undefined))
      await loadingCities
    },

    /**
     * Determines the customer's city. Gives up after `patience` ms, but still saves a position that arrives
     * later.
     */
    async autoLocate(patience = LOCATE_TIMEOUT): Promise<CityChoice | undefined> {
      const start = phoneClock()
      this.located = { ...NO_CITY }
      this.locationState = LocationState.PENDING
      const timeout = setTimeout(() => (this.locationState = LocationState.ERROR), patience)
      const { lng, lat, adcode: code, city: name } = await getLocation()
      clearTimeout(timeout)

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

    /** The city of the nearest store of a brand line. Undefined without a position. */
    async nearestStoreCity(brand: StoreType): Promise<(City & { distance: number }) | undefined> {
      if (!this.location) return
      const [nearest] = await Promise.all([
        getNearestCityApi({ location: this.location.split(','), brand }),
        this.fetchAllCity(),
      ])
      const city = this.allCity.find(({ code }) => code === String(nearest?.storeCityId))
      return city && nearest ? { ...city, distance: nearest.distance } : undefined
    },

    /** Marks the cities that sell the current product. */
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
