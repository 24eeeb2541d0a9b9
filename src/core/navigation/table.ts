import type { Component } from 'vue'
import { decode } from '../decode'

/** A page of the app, and the named routes that lead to it. */
export interface PageRow {
  /** Its page path, the longer of its two public addresses. */
  page: string
  /** What the customer reads at the top of the window. */
  title: string
  /** Fetches the component that draws it. */
  screen: () => Promise<{ default: Component }>
  routes?: readonly RouteRow[]
  /** One of the pages of the tab bar, which live as long as the app. */
  tab?: boolean
  /** Pulling the page down loads it anew. */
  pullRefresh?: boolean
  /** Only areas inside the page scroll. */
  noScroll?: boolean
  /** Draws its title in a bar of its own. */
  bar?: boolean
}

export interface RouteRow {
  name: string
  /** The short public address: "/refund/:onum", with "?" behind a parameter that may be missing. */
  alias: string
  /** The page's name in analytics, where it differs from the title. */
  title?: string
  /** For its address on the web site, where nobody gives them. */
  defaultParams?: Params
}

/** Every route's alias by its name: the page table fills this in, so that a wrong push does not compile. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface RouteNames {}
export type RouteName = keyof RouteNames & string

/** What the opener of a page passes. */
export type Params = Record<string, string | number | boolean | null | undefined>

/** "onum" of "/refund/:onum/:step?". */
type RequiredSegments<Alias> = Alias extends `${infer Head}/${infer Rest}`
  ? RequiredSegments<Head> | RequiredSegments<Rest>
  : Alias extends `:${infer Name}`
    ? Exclude<Name, `${string}?`>
    : never

/** What follows a route's name in a push: parameters, among them every segment that its alias requires. */
export type RouteArgs<Name extends RouteName> = [RequiredSegments<RouteNames[Name]>] extends [never]
  ? [params?: Params]
  : [params: Params & Record<RequiredSegments<RouteNames[Name]>, string | number | boolean>]

/** The routes that open without any parameter. */
export type PlainRouteName = {
  [Name in RouteName]: [] extends RouteArgs<Name> ? Name : never
}[RouteName]

/** What the page reads: texts, and `true` and `false` as what they are. */
export type PageParams = Partial<Record<string, string | boolean>>

export interface Destination<Route extends RouteRow = RouteRow> {
  row: PageRow
  route?: Route
  params: PageParams
  /** Path and query behind the "#". */
  address: string
}

interface Entry {
  row: PageRow
  route?: RouteRow
  /** Names of the parameters, in the order of their segments. */
  names: string[]
}

const byName = new Map<string, { row: PageRow; route: RouteRow }>()
/** By the fixed beginning of the address. */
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
 * The page behind an address. Parameters may be missing, broken or too many; an address may also carry its
 * query in the form that links to this app use, where "!" stands for "?".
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
  const [beforeSymbols] = path.split(/!|\._~|-\._/)
  return beforeSymbols === path ? undefined : findPage(beforeSymbols)
}

/** The first tab stands in for a page that does not exist. */
export function destinationOf(address: string): Destination {
  const [path, query = ''] = address.split('#')[0].split(/\?(.*)/)
  const found = findPage(path) ?? { row: tabs[0], route: tabs[0].routes?.[0], params: {} }
  return { ...found, params: { ...readQuery(query), ...found.params }, address }
}

/** When a name comes twice, its first value counts. */
export function readQuery(query: string): PageParams {
  const values = new URLSearchParams(query)
  return Object.fromEntries([...values.keys()].map(name => [name, toValue(values.get(name)!)]))
}

export const toValue = (text: string) => (text === 'true' ? true : text === 'false' ? false : text)

/**
 * The address of a route: each parameter in its segment, the others in the query. A name that nobody knows,
 * as a link may bring one, leads home.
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
  // a missing parameter keeps its place as long as another one follows
  return (path.replace(/\/+$/, '') || '/') + (search && `?${search}`)
}
