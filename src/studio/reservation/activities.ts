interface Picture {
  url?: string
}

/** A marketing activity for some times of some stores. */
export interface ActivityReserveInfo {
  activityId?: number
  activityStores?: { storeId: number | string; activityTime?: string[] }[]
  activityIcon?: Picture
  activityDescriptionImage?: Picture
  activityMultiBannerImage?: Picture
  activitySingleBannerImage?: Picture
}

/** A marketing activity for whole days of some stores. */
export interface WeeklyActivityInfo {
  description?: { value?: string; action?: { content?: string } }
  activityStores?: { stores?: { storeId: number | string }[]; description?: { value?: string } }
}

/** The activity of one day. */
export interface DayActivity extends Pick<ActivityReserveInfo, 'activityId' | 'activityStores'> {
  icon?: string
  description?: string
  /** Shown above a list of stores and on a store's page. */
  listBanner?: string
  storeBanner?: string
  weekly?: WeeklyActivityInfo['activityStores']
}

/** A weekly activity takes precedence. */
export function toDayActivity(
  activity: ActivityReserveInfo = {},
  weekly: WeeklyActivityInfo = {},
): DayActivity {
  if (Object.keys(weekly).length) {
    const { value: banner, action } = weekly.description ?? {}
    return {
      description: action?.content,
      listBanner: banner,
      storeBanner: banner,
      weekly: weekly.activityStores,
    }
  }
  return {
    activityId: activity.activityId,
    activityStores: activity.activityStores,
    icon: activity.activityIcon?.url,
    description: activity.activityDescriptionImage?.url,
    listBanner: activity.activityMultiBannerImage?.url,
    storeBanner: activity.activitySingleBannerImage?.url,
  }
}

export const isActivitySlot = (activity: DayActivity | undefined, storeId: number, time: string) =>
  !!activity?.activityStores?.find(store => Number(store.storeId) === storeId)?.activityTime?.includes(time)

/** The label of a store in the weekly activity. */
export const weeklyTagOf = ({ weekly }: DayActivity = {}, storeId: number) =>
  weekly?.stores?.some(store => Number(store.storeId) === storeId) ? weekly.description?.value : undefined

export interface ActivityDayReply {
  date: string
  activityIcon?: Picture
}

export interface WeeklyDaysReply {
  activityDates?: { dates?: string[]; description?: { value?: string } }
}

/** Weekly activities take precedence, even on days without one. */
export const iconOfDay = (
  date: string,
  activityDays: ActivityDayReply[] = [],
  weekly: WeeklyDaysReply[] = [],
) =>
  weekly.length
    ? weekly.find(({ activityDates }) => activityDates?.dates?.includes(date))?.activityDates?.description
        ?.value
    : activityDays.find(day => day.date === date)?.activityIcon?.url

/** Also true for days without an icon, which have one of the other activities. */
export const hasActivity = (
  date: string,
  activityDays: ActivityDayReply[] = [],
  weekly: WeeklyDaysReply[] = [],
) =>
  activityDays.some(day => day.date === date) ||
  weekly.some(({ activityDates }) => activityDates?.dates?.includes(date))

/** A note that the customer has to confirm before booking a slot. */
export interface ReserveTip {
  icon?: string
  title: string
  content: string
}

/** The period in which the booking page advertises its activity. */
export interface ActivityWindow {
  startAt?: string
  endAt?: string
}
