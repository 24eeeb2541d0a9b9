import type { CampaignData } from '../home/records'
import type { Action } from '../links/records'

/** The marketing configuration: which events on which pages trigger which touch points. */
export interface TouchConfig {
  resourceSupports?: {
    /** All page paths of the entry in one text. */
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
  /** An analytics event, or "page_begin". */
  eventId: string
  eventConditions?: Condition[]
  /** In milliseconds. */
  delayRequestTime?: number
  /** The lowest number wins. */
  priority: number
}

export interface Condition {
  /** The name of an event property. */
  key: string
  comparisonOperator: string
  values: (string | number)[]
}

/** A picture with its action. Answers also have the picture that follows. */
export interface TouchPicture {
  value: string
  action?: Action & { template?: { templateContents?: TouchPicture[] } }
}

export interface TouchReply {
  resourceId: number
  /** Position in the floating column; higher numbers are further up. */
  displayIndex?: number
  /** Milliseconds until a bubble closes by itself. */
  delayAutoCloseTime?: number
  resourceTemplate?: { templateId?: TouchLayout; templateContents?: TouchPicture[] }
  /** The campaign's analytics properties as JSON. */
  reportInfo?: { reportData?: string }
}

type TouchLayout = 'time_down' | 'single_btn' | 'two_btn' | 'qa_bubble' | 'guide_bubble' | 'float_window'

/** A pop-up, bubble or floating button on a page. */
export interface TouchPoint {
  id: number
  layout: TouchLayout
  pictures: TouchPicture[]
  slot: number
  /** In milliseconds; 0 for never. */
  closesAfter: number
  campaign?: CampaignData
}

/** Undefined when there is nothing to show. */
export function toTouchPoint(reply?: TouchReply): TouchPoint | undefined {
  // floating buttons have no template id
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

/** Adds a picture to the floating column, which shows at most five. */
export const placeFloat = (floats: TouchPoint[], added: TouchPoint) =>
  [added, ...floats.filter(({ slot }) => slot !== added.slot)].sort((a, b) => b.slot - a.slot).slice(0, SLOTS)
