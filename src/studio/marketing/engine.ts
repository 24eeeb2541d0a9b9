import type { Properties } from '@/core/analytics'
import type { PageParams } from '@/core/navigation/table'
import type { Condition, PageResource, TouchConfig } from './records'

export interface TouchEvent {
  name: string
  data: Properties
}

/** A touch point triggered by an event. */
export interface Match extends Pick<PageResource, 'resourceType' | 'resourceId'> {
  event: { eventId: string; properties: Condition[] }
  priority: number
  /** In milliseconds. */
  delay: number
}

/** Pages with separate touch points for each product. */
const DETAIL_PAGES = [
  'pagesA/product/prodDetail/index',
  'pagesA/product/packageDetail/index',
  'zevaProduct/pages/package/index',
  'zevaProduct/pages/productDetail/index',
]

/** The page's path in the configuration's format. */
export function configuredPath(page: string, { brand = '', showPid = '', pickPid = '' }: PageParams = {}) {
  const path = page.replace(/^\//, '')
  return DETAIL_PAGES.includes(path) ? `${path}?brand=${brand}&showPid=${showPid}&pickPid=${pickPid}` : path
}

/**
 * The touch points that an event triggers, in the order of the configuration. A delay also delays those after
 * it.
 */
export function findMatches(
  config: TouchConfig | undefined,
  path: string,
  { name, data }: TouchEvent,
): Match[] {
  let delay = 0
  return (config?.resourceSupports ?? [])
    .filter(entry => entry.path?.includes(path))
    .flatMap(entry => entry.pageResources ?? [])
    .filter(({ resourceType }) => resourceType !== 'order_button')
    .flatMap(({ resourceType, resourceId, events }) =>
      (events ?? []).flatMap(({ eventId, eventConditions, delayRequestTime = 0, priority }) => {
        const properties = eventConditions ?? []
        if (eventId !== name || !properties.every(condition => satisfies(data[condition.key], condition)))
          return []
        delay += delayRequestTime
        return [{ resourceType, resourceId, event: { eventId, properties }, priority, delay }]
      }),
    )
}

/** A missing property satisfies no condition. */
export function satisfies(value: unknown, { comparisonOperator, values }: Omit<Condition, 'key'>): boolean {
  if (value === undefined || !values?.length) return false
  const text = String(value)
  const [first] = values
  switch (comparisonOperator) {
    case 'eq':
      return text === first
    case 'neq':
      return text !== first
    case 'like':
      return text.includes(String(first))
    case 'nlike':
      return !text.includes(String(first))
    case 'lt':
      return compare(text, first) < 0
    case 'lte':
      return compare(text, first) <= 0
    case 'gt':
      return compare(text, first) > 0
    case 'gte':
      return compare(text, first) >= 0
    case 'inc':
      return Array.isArray(value) && values.every(wanted => value.includes(String(wanted)))
    case 'ninc':
      return Array.isArray(value) && !values.some(unwanted => value.includes(String(unwanted)))
    default:
      return false
  }
}

/** Texts are compared as text ("10" before "9"), numbers as numbers. */
function compare(text: string, limit: string | number): number {
  if (typeof limit === 'number') return text.trim() ? Number(text) - limit : NaN
  return text === limit ? 0 : text < limit ? -1 : 1
}

/** Removes duplicates: keeps the match with the lowest priority number, or the first one. */
export function oncePerResource(matches: Match[]): Match[] {
  const chosen = new Map<number, Match>()
  for (const match of matches) {
    const previous = chosen.get(match.resourceId)
    if (!previous || match.priority < previous.priority) chosen.set(match.resourceId, match)
  }
  return [...chosen.values()]
}
