import type {
  ActivityDayReply,
  ActivityReserveInfo,
  ActivityWindow,
  ReserveTip,
  WeeklyActivityInfo,
  WeeklyDaysReply,
} from '../../src/studio/reservation/activities'
import type { StaffRuleReply } from '../../src/studio/reservation/staffRule'
import { PORTRAIT_FRIDAY, TEA_TIME, TIPS } from '../data/bookingActivities'
import { styleOf } from '../data/products'
import { daysOf, isRestDay } from '../data/schedule'
import { staffRules } from '../data/staffRules'
import { DAY, timeText } from '../data/times'
import type { Call, Replies } from '../reply'

const SUPPORT = 'POST /bsc-support'

export const bookingActivities: Replies = {
  [`${SUPPORT}/appointmentActivity/calendar`]: (call): ActivityDayReply[] =>
    daysOf(call.data)
      .filter(date => TEA_TIME.isOn(date) && storesOf(call, TEA_TIME).length)
      .map(date => ({ date, activityIcon: { url: TEA_TIME.icon } })),

  [`${SUPPORT}/appointmentActivity/stores`]: (call): ActivityReserveInfo | undefined => {
    const storeIds = storesOf(call, TEA_TIME)
    if (!TEA_TIME.isOn(call.data.date) || !storeIds.length) return undefined
    return {
      activityId: TEA_TIME.activityId,
      activityStores: storeIds.map(storeId => ({ storeId: String(storeId), activityTime: TEA_TIME.times })),
      activityIcon: { url: TEA_TIME.icon },
      activityMultiBannerImage: { url: TEA_TIME.banner },
      activitySingleBannerImage: { url: TEA_TIME.banner },
      activityDescriptionImage: { url: TEA_TIME.description },
    }
  },

  [`${SUPPORT}/reservationActivity/calendar`]: (call): WeeklyDaysReply[] => {
    const dates = weeklyDays(call)
    return dates.length ? [{ activityDates: { dates, description: { value: PORTRAIT_FRIDAY.icon } } }] : []
  },

  [`${SUPPORT}/reservationActivity/info`]: (call): WeeklyActivityInfo | undefined => {
    if (!weeklyDays(call).length) return undefined
    const { banner, description, tag } = PORTRAIT_FRIDAY
    const stores = storesOf(call, PORTRAIT_FRIDAY).map(storeId => ({ storeId }))
    return {
      description: { value: banner, action: { content: description } },
      activityStores: { stores, description: { value: tag } },
    }
  },

  [`${SUPPORT}/reservationResource/getReservationResource`]: ({ data }): ReserveTip[] => [
    ...(isRestDay(data.reserveTime) ? [TIPS.restDay] : []),
    ...(data.isActivitySlot ? [TIPS.activity] : []),
  ],

  'POST /appointment_platform/activity/common/info': (call): ActivityWindow | undefined =>
    storesOf(call, TEA_TIME).length
      ? { startAt: timeText(Date.now() - 10 * DAY), endAt: timeText(Date.now() + 100 * DAY) }
      : undefined,

  'GET /project_crm/mobile/activityRule/getRule': ({ data }): StaffRuleReply | undefined =>
    staffRules().find(({ rule_id }) => rule_id === Number(data.rule_id)),
}

/** The activity's stores in the requested city, or the requested store. */
const storesOf = ({ chain, data }: Call, { storeIds }: { storeIds: number[] }) =>
  chain.stores
    .filter(({ storeId, storeCityId }) => storeIds.includes(storeId) && storeCityId === Number(data.cityId))
    .map(({ storeId }) => storeId)
    .filter(storeId => !data.storeId || storeId === Number(data.storeId))

function weeklyDays(call: Call) {
  const styles = call.data.productGroups.map(({ productId }: { productId: number }) => styleOf(productId))
  const takesPart = call.chain.products.some(
    ({ category, variants }) =>
      category === PORTRAIT_FRIDAY.category && variants.some(({ skuId }) => styles.includes(skuId)),
  )
  return takesPart && storesOf(call, PORTRAIT_FRIDAY).length
    ? daysOf(call.data).filter(PORTRAIT_FRIDAY.isOn)
    : []
}
