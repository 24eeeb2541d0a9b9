import { inject, type InjectionKey } from 'vue'
import { type Properties, sensors } from '@/core/analytics'
import { appRouter } from '@/core/navigation/appRouter'
import { settings } from '@/core/settings'
import type { SortType } from '@/studio/activity/api'
import type { SeasonConfig } from '@/studio/activity/records'

export interface SortTab {
  name: string
  /** What analytics calls it. */
  tracked: string
  selected: string
  /** Without a picture, the name is written out. */
  unselected?: string
  /** In place of `selected`, while the row sticks. */
  pinned?: string
}

/** All that tells one campaign from another, apart from its sections. */
export interface Season {
  load: () => Promise<SeasonConfig>
  /** The configuration loads behind the overlay. */
  overlay?: string
  /** Of its artwork, below the picture host. */
  folder: string
  /** `ground` is that of the artwork: it shows where a picture has not come yet. */
  colours: { ground: string; ink: string; accent: string }
  /** How much of the window's top the section bar keeps for itself. */
  barRoom?: number
  publishButton?: string
  refusal: string
  emptyText: string
  sortTabs: Record<SortType, SortTab>

  /** What analytics calls the page, and what the community is told of it. */
  pageName: string
  from?: string
  /** What analytics calls the page in the events of the floating column, where that differs. */
  floatName?: string
  topEvent: [name: string, properties: Properties]
  /** What the page sends at a tap on "发布", after the button's own event. */
  publishEvent?: [name: string, properties: Properties]
  postTapped: (title: string | undefined) => Properties
  postLiked?: Properties
}

export const seasonKey: InjectionKey<Season> = Symbol('season')
export const useSeason = () => inject(seasonKey)!

/** The address of a file of the artwork. One that begins with "/" lies in another folder. */
export const artOf = ({ folder }: Season, file: string) =>
  settings.imageHost + (file.startsWith('/') ? file : `${folder}/${file}`)

export const trackOn = (season: Season, event: string, properties?: Properties) =>
  sensors.track(event, { page_name: season.pageName, ...properties })

/** A tap on something in a section. The pages differ in what they call its content. */
export const tapTracker =
  (season: Season, contentName: 'content' | 'content_name') =>
  (module_area_name: string, module_title: string | undefined, content_type: string, content: unknown) =>
    trackOn(season, 'onpage_module_click', {
      module_area_name,
      module_title,
      content_type,
      [contentName]: content,
    })

/** The id travels under both names: each page reads the one that it needs. */
export const openCommunity = (route: 'community' | 'theCircleDetail', id?: number, from_page_name?: string) =>
  void appRouter.push(route, { tagId: id, contentId: id, from_page_name })
