import { computed, inject, type InjectionKey, shallowReactive, shallowRef, watch } from 'vue'
import { loginTokenIn } from './linkTokens'
import type { Destination, PageParams, PageRow } from './table'

/** An open page. It keeps its state while other pages cover it. */
export interface LivingPage {
  readonly id: number
  readonly row: PageRow
  /** The page's own address; the browser shows that of the top page. */
  address: string
  params: PageParams
  /** The route that opened the page, and its title in analytics. */
  routeName: string
  routeTitle: string
  /** The title of the previous page. */
  from: string
  /** The title of the page below this one. Not that of a page that it has replaced, such as the city page. */
  below: string
  /** The window's title. */
  title: string
}

interface Entry {
  page: LivingPage
  depth: number
}

const entries = shallowRef<Entry[]>([])
const top = shallowRef<LivingPage>()
const foreground = shallowRef(document.visibilityState !== 'hidden')
document.addEventListener('visibilitychange', () => {
  foreground.value = document.visibilityState !== 'hidden'
})

export const livingPages = computed(() => entries.value.map(entry => entry.page))
export const topPage = () => top.value
export const isOnScreen = (page: LivingPage) => top.value === page

const entryAt = (depth: number, address: string) =>
  entries.value.find(entry => entry.depth === depth && entry.page.address === address)
/** Whether this page is still open. */
export const isOpenAt = (depth: number, address: string) => !!entryAt(depth, address)

/** The pages that a step back to this depth closes, the current one first. */
export const pagesClosedAt = (depth: number) =>
  entries.value
    .filter(entry => entry.depth > depth || entry.page === top.value)
    .map(({ page }) => page)
    .reverse()

/** Closes all covered pages, so that going back opens them again for the current customer. */
export function dropCoveredPages() {
  entries.value = entries.value.filter(({ page }) => page === top.value)
}

let lastId = 0
let lastDepth = 0

/**
 * Shows a page at a depth of the history. If it is still open there, it appears in its last state. All pages
 * above it are closed. A tab page closes all pages except the tabs, which stay open.
 */
export function showPage({ row, route, params, address }: Destination, depth: number) {
  const existing = row.tab ? entries.value.find(({ page }) => page.row === row) : entryAt(depth, address)
  const from = top.value?.routeTitle ?? ''
  // a page at the same depth replaces the last one
  const replaced = depth === lastDepth ? top.value : undefined
  const below = depth > lastDepth ? from : (replaced?.below ?? '')
  lastDepth = depth
  const opened = {
    address,
    params,
    from,
    below,
    routeName: route?.name ?? '',
    routeTitle: route?.title ?? row.title,
  }
  const page = existing?.page ?? shallowReactive({ ...opened, id: ++lastId, row, title: row.title })
  if (existing && (page.address !== address || loginTokenIn(params))) Object.assign(page, opened)

  // keep the order: moving an element in the DOM resets its scroll position
  const kept = entries.value.filter(
    entry => entry === existing || entry.page.row.tab || (!row.tab && entry.depth < depth),
  )
  entries.value = existing ? kept : [...kept, { page, depth }]
  top.value = page
}

export const pageKey: InjectionKey<LivingPage> = Symbol('page')

/** The page that contains the component. */
export function usePage(): LivingPage {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage needs a page around it')
  return page
}

/** True while the page is on top and the app in the foreground. */
export function usePageVisible() {
  const page = usePage()
  return computed(() => top.value === page && foreground.value)
}

/** Runs each time the page becomes visible, including the first time. */
export function onPageShow(run: () => void) {
  const visible = usePageVisible()
  watch(visible, now => now && run(), { immediate: true })
}

/** Runs each time the page is covered or the app goes to the background. */
export function onPageHide(run: () => void) {
  const visible = usePageVisible()
  watch(visible, now => !now && run())
}
