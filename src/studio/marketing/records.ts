import type { CampaignData } from '../home/records'
import type { Action } from '../links/records'

/** Which marketing touch points belong to which pages, and which events call them up. */
export interface TouchConfig {
  resourceSupports?: {
    /** The paths of the pages that the entry serves, in one text. */
    path: string
    /** The page's path without separators. */
    position?: string
    pageResources: PageResource[]
  }[]
}

export interface PageResource {
  resourceType: 'popup' | 'bubble' | 'float_window' | 'order_button'
  resourceId: number
  events: Trigger[]
}

export interface Trigger {
  /** The name of an analytics event, or "page_begin". */
  eventId: string
  eventConditions?: Condition[]
  /** Milliseconds to wait. */
  delayRequestTime?: number
  /** Of several that come together, the lowest counts. */
  priority: number
}

export interface Condition {
  /** The name of a property of the event. */
  key: string
  comparisonOperator: string
  values: (string | number)[]
}

/** A picture, and what a tap on it does. The answer to a question has the picture that follows it. */
export interface TouchPicture {
  value: string
  action?: Action & { template?: { templateContents?: TouchPicture[] } }
}

export interface TouchReply {
  resourceId: number
  /** Where in the floating column it stands; higher numbers stand higher. */
  displayIndex?: number
  /** Milliseconds after which a bubble closes by itself. */
  delayAutoCloseTime?: number
  resourceTemplate?: { templateId?: TouchLayout; templateContents?: TouchPicture[] }
  /** JSON text of the campaign's properties. */
  reportInfo?: { reportData?: string }
}

type TouchLayout = 'time_down' | 'single_btn' | 'two_btn' | 'qa_bubble' | 'guide_bubble' | 'float_window'

/** A marketing touch point as a page shows it. */
export interface TouchPoint {
  id: number
  layout: TouchLayout
  pictures: TouchPicture[]
  slot: number
  /** Milliseconds, 0 for never. */
  closesAfter: number
  campaign?: CampaignData
}

/** The touch point of a reply, unless there is nothing to show. */
export function toTouchPoint(reply?: TouchReply): TouchPoint | undefined {
  // only pop-ups and bubbles name a layout
  const { templateId = 'float_window', templateContents = [] } = reply?.resourceTemplate ?? {}
  if (!reply?.resourceId || !templateContents.length) return
  const { reportData } = reply.reportInfo ?? {}
  return {
    id: reply.resourceId,
    layout: templateId,
    pictures: templateContents,
    slot: reply.displayIndex ?? 0,
    closesAfter: reply.delayAutoCloseTime ?? 0,
    campaign: reportData ? (JSON.parse(reportData) as CampaignData) : undefined,
  }
}

const SLOTS = 5

/** Puts a picture into its slot of the floating column, which has room for the highest five. */
export const placeFloat = (floats: TouchPoint[], added: TouchPoint) =>
  [added, ...floats.filter(({ slot }) => slot !== added.slot)].sort((a, b) => b.slot - a.slot).slice(0, SLOTS)
