import type { Component } from 'vue'
import { decode, decodeOldLink } from '../decode'

/** A page with its routes. */
export interface PageRow {
  /** The long address of the page, which mini programs and old links use. */
  page: string
  /** The window's title. */
  title: string
  /** Loads the page's component. */
  screen: () => Promise<{ default: Component }>
  routes?: readonly RouteRow[]
  /** A page of the tab bar, which is never closed. */
  tab?: boolean
  /** Enables pull to refresh, see `usePullRefresh`. */
  pullRefresh?: boolean
  /** The page itself does not scroll, only areas inside it. */
  noScroll?: boolean
  /** Shows a title bar. */
  bar?: boolean
}

export interface RouteRow {
  /** What `appRouter.push` takes. */
  name: string
  /** The short address, such as "/refund/:onum". A "?" marks an optional parameter. */
  alias: string
  /** The page's name in analytics, if different from its title. */
  title?: string
}

/**
 * The alias of each route by name. The page table extends it, so that wrong names and missing parameters do
 * not compile.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface RouteNames {}
export type RouteName = keyof RouteNames & string

/** Parameters to open a page with. */
export type Params = Record<string, string | number | boolean | null | undefined>

/** The required parameters: "onum" for "/refund/:onum/:step?". */
type RequiredSegments<Alias> = Alias extends `${infer Head}/${infer Rest}`
  ? RequiredSegments<Head> | RequiredSegments<Rest>
  : Alias extends `:${infer Name}`
    ? Exclude<Name, `${string}?`>
    : never

/**
 * The arguments after a route's name in `push`. They are optional if the alias has no required parameter.
 */
export type RouteArgs<Name extends RouteName> = [RequiredSegments<RouteNames[Name]>] extends [never]
  ? [params?: Params]
  : [params: Params & Record<RequiredSegments<RouteNames[Name]>, string | number | boolean>]

/** Routes without required parameters. */
export type PlainRouteName = {
  [Name in RouteName]: [] extends RouteArgs<Name> ? Name : never
}[RouteName]

/** Parameters as a page reads them. "true" and "false" are converted to booleans. */
export type PageParams = Partial<Record<string, string | boolean>>

export interface Destination<Route extends RouteRow = RouteRow> {
  row: PageRow
  route?: Route
  params: PageParams
  /** Path and query after the "#". */
  address: string
}

interface Entry {
  row: PageRow
  route?: RouteRow
  /** Parameter names in the order of the segments. */
  names: string[]
}

const byName = new Map<string, { row: PageRow; route: RouteRow }>()
/** By the part of the address before its parameters. */
const byPrefix = new Map<string, Entry>()
let tabs: PageRow[] = []

export function setPageTable(rows: readonly PageRow[]) {
  tabs = rows.filter(row => row.tab)
  for (const row of rows) {
    for (const route of row.routes ?? []) {
      byName.set(route.name, { row, route })
      const [prefix, ...names] = route.alias.split('/:')
      byPrefix.set(prefix || '/', { row, route, names: names.map(name => name.replace('?', '')) })
    }
    byPrefix.set(row.page, { row, route: row.routes?.[0], names: [] })
  }
}

export const routeNamed = (name: string) => byName.get(name)?.route
export const isTab = (name: RouteName) => byName.get(name)?.row.tab === true

/**
 * Finds the page of an address, even if parameters are missing, invalid or too many. The query of an old link,
 * which is part of the path, is left out.
 */
export function findPage(path: string): Omit<Destination, 'address'> | undefined {
  const segments = path.split('/').slice(1)
  for (let fixed = segments.length; fixed >= 0; fixed--) {
    const entry = byPrefix.get('/' + segments.slice(0, fixed).join('/'))
    const values = segments.slice(fixed)
    if (!entry || (!entry.names.length && values.some(Boolean))) continue
    const params = Object.fromEntries(
      entry.names.flatMap((name, index) => (values[index] ? [[name, toValue(decode(values[index]))]] : [])),
    )
    return { row: entry.row, route: entry.route, params }
  }
  const [beforeQuery] = decodeOldLink(path).split(/[?&#]/)
  return beforeQuery === path ? undefined : findPage(beforeQuery)
}

/** Default: the first tab. */
export function destinationOf(address: string): Destination {
  const [path, query = ''] = address.split('#')[0].split(/\?(.*)/)
  const found = findPage(path) ?? { row: tabs[0], route: tabs[0].routes?.[0], params: {} }
  return { ...found, params: { ...readQuery(query), ...found.params }, address }
}

/** If a name appears twice, the first value counts. */
export function readQuery(query: string): PageParams {
  const values = new URLSearchParams(query)
  return Object.fromEntries([...values.keys()].map(name => [name, toValue(values.get(name)!)]))
}

export const toValue = (text: string) => (text === 'true' ? true : text === 'false' ? false : text)

/**
 * The address of a route, with the parameters in its segments and the others in the query. Unknown names from
 * links give the home page.
 */
export function addressOf(name: string, params: Params = {}) {
  const found = byName.get(name)
  if (!found) return '/'
  const given = Object.entries(params).filter(([, value]) => value !== undefined && value !== null)
  const query = new Map(given.map(([key, value]) => [key, String(value)]))
  const path = found.route.alias.replace(/:(\w+)\??/g, (_, key: string) => {
    const value = query.get(key) ?? ''
    query.delete(key)
    return encodeURIComponent(value)
  })
  const search = [...query].map(([key, value]) => `${key}=${encodeURIComponent(value)}`).join('&')
  // keep the place of a missing parameter if others follow
  return (path.replace(/\/+$/, '') || '/') + (search && `?${search}`)
}
