import { inject, type InjectionKey } from 'vue'
import { type Properties, sensors } from '@/core/analytics'
import { appRouter } from '@/core/navigation/appRouter'
import { settings } from '@/core/settings'
import type { SortType } from '@/studio/activity/api'
import type { SeasonConfig } from '@/studio/activity/records'

export interface SortTab {
  name: string
  /** Its name in analytics. */
  tracked: string
  selected: string
  /** Default: the name as text. */
  unselected?: string
  /** Replaces `selected` while the row is sticky. */
  pinned?: string
}

/** The differences between campaigns, except for their sections. */
export interface Season {
  load: () => Promise<SeasonConfig>
  /** Loads the configuration behind the overlay. */
  overlay?: string
  /** Relative to the picture host. */
  folder: string
  /** `ground` is the background colour of the artwork, visible while pictures load. */
  colours: { ground: string; ink: string; accent: string }
  /** The height of the section bar. */
  barRoom?: number
  publishButton?: string
  refusal: string
  emptyText: string
  sortTabs: Record<SortType, SortTab>

  /** The page's name in analytics and for the community. */
  pageName: string
  from?: string
  /** Its name in events of the floating buttons, if different. */
  floatName?: string
  topEvent: [name: string, properties: Properties]
  /** An additional event for a tap on "发布". */
  publishEvent?: [name: string, properties: Properties]
  postTapped: (title: string | undefined) => Properties
  postLiked?: Properties
}

export const seasonKey: InjectionKey<Season> = Symbol('season')
export const useSeason = () => inject(seasonKey)!

/** The address of a picture. One that begins with "/" is in another folder. */
export const artOf = ({ folder }: Season, file: string) =>
  settings.imageHost + (file.startsWith('/') ? file : `${folder}/${file}`)

export const trackOn = (season: Season, event: string, properties?: Properties) =>
  sensors.track(event, { page_name: season.pageName, ...properties })

/** Tracks taps in a section. Pages use different names for the same content. */
export const tapTracker =
  (season: Season, contentName: 'content' | 'content_name') =>
  (module_area_name: string, module_title: string | undefined, content_type: string, content: unknown) =>
    trackOn(season, 'onpage_module_click', {
      module_area_name,
      module_title,
      content_type,
      [contentName]: content,
    })

/** Sent under both names, since each page reads only one. */
export const openCommunity = (route: 'community' | 'theCircleDetail', id?: number, from_page_name?: string) =>
  void appRouter.push(route, { tagId: id, contentId: id, from_page_name })
