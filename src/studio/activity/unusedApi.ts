import { keyBy } from 'es-toolkit'
import { get, post, read } from '@/core/request'

// @unused The stand-in does not answer these calls. Before you use one, move it to `api.ts`.

const CRM = '/project_crm'
const TIMED_SALE = `${CRM}/activity/limitedTimeBuy`
const RED_ENVELOPE = `${CRM}/mobile/newYearRedEnvelope`

export const liveActivityDetailApi = (query: object) => get(`${CRM}/activity`, query)
export const joinLiveNearestStore = (params: {
  location: string
  activity_id: number
  product_category_id: number
}) => read<{ store_id: number }>(`${CRM}/common/get_most_nearest_store_on_activity`, params)
export const allStore = (condition: object) =>
  read<{ id: number }[] | undefined>('/store/getStoreByCity', condition)

export const getLiveActivityDetail = liveActivityDetailApi
export const nearestStoreOnActivity = (live: { location: string; id: number; productId: number }) =>
  joinLiveNearestStore({
    location: live.location,
    activity_id: live.id,
    product_category_id: live.productId,
  }).then(({ store_id }) => store_id)
export const queryStoreListByCondition = (condition: object) =>
  allStore(condition).then((stores = []) => keyBy(stores, ({ id }) => id))

export const getLiveProductList = (query: object) =>
  get(`${CRM}/activity/discount_product_category/list`, query)
export const getHiddenIdsApi = (query: object) => get(`${TIMED_SALE}/getHiddenCategoryIds`, query)
export const getTopIdsApi = (query: object) => get(`${TIMED_SALE}/getTopCategoryIds`, query)
export const judgeCityShootStatus = (query: object) => get(`${TIMED_SALE}/cityIsShootable`, query)
export const limitedTimeBuyCheck = (body: object) => read(`${CRM}/activity/limited_time_buy/check`, body)
export const getCategoryProductInfo = (query: object) => get(`${CRM}/common/get_category_product_info`, query)
export const availableStoreIds = (query: object) =>
  get(`${CRM}/common/get_activity_available_store_ids`, query)
export const createActivityRule = (body: object) => post(`${CRM}/mobile/activityRule/create`, body)
export const createUserBehaviorRecordApi = (body: object) =>
  post(`${RED_ENVELOPE}/createUserBehaviorRecord`, body)
export const getRedEnvelopeRainConfigApi = () => get(`${RED_ENVELOPE}/getActivityInfo`)
export const getUserBehaviorsApi = (query: object) => get(`${RED_ENVELOPE}/getUserBehaviors`, query)

export const judgeCanSubscribe = (params: { events: string[] }) =>
  read<{ isValid: boolean; template_id: string }[]>(
    '/appointment_platform/user/notify/get_subscribe_wx_app_notify_list',
    params,
  )
export const getConfessionSeasonConfig = (query: object) =>
  get('/zeva_content_community/content/content_activity/confession_season_config', query)
