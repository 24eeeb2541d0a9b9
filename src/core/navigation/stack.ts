import { computed, inject, type InjectionKey, shallowReactive, shallowRef, watch } from 'vue'
import { loginTokenIn } from './linkTokens'
import type { Destination, PageParams, PageRow } from './table'

/** A page that has been opened and not left. While another one covers it, it stays as it is. */
export interface LivingPage {
  readonly id: number
  readonly row: PageRow
  /** Its own address: while it is hidden, the browser shows somebody else's. */
  address: string
  params: PageParams
  /** The name of the route that led here, and its title in analytics. */
  routeName: string
  routeTitle: string
  /** Where the customer came from: the title of the page before. */
  from: string
  /** What stands at the top of the window. */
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
/** Whether a page lies there that comes back as it was left. */
export const livesAt = (depth: number, address: string) => !!entryAt(depth, address)

/** Gives up the pages that are covered: the way back opens them anew, for the customer of that moment. */
export function dropCoveredPages() {
  entries.value = entries.value.filter(({ page }) => page === top.value)
}

let lastId = 0

/**
 * Shows the page for a destination at a depth of the history. One that lives there already comes back as it
 * was left; what lay above it is gone. A page of the tab bar leaves all others, and is never left itself.
 */
export function showPage({ row, route, params, address }: Destination, depth: number) {
  const alive = row.tab ? entries.value.find(({ page }) => page.row === row) : entryAt(depth, address)
  const from = top.value?.routeTitle ?? ''
  const opened = {
    address,
    params,
    from,
    routeName: route?.name ?? '',
    routeTitle: route?.title ?? row.title,
  }
  const page = alive?.page ?? shallowReactive({ ...opened, id: ++lastId, row, title: row.title })
  if (alive && (page.address !== address || loginTokenIn(params))) Object.assign(page, opened)

  // the order stays as it is: an element that moves in the document loses its scroll position
  const kept = entries.value.filter(
    entry => entry === alive || entry.page.row.tab || (!row.tab && entry.depth < depth),
  )
  entries.value = alive ? kept : [...kept, { page, depth }]
  top.value = page
}

export const pageKey: InjectionKey<LivingPage> = Symbol('page')

/** The page that a component stands on. */
export function usePage(): LivingPage {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage needs a page around it')
  return page
}

/** True while the customer sees the page: it lies on top and the app is in the foreground. */
export function usePageVisible() {
  const page = usePage()
  return computed(() => top.value === page && foreground.value)
}

/** Runs each time the page comes to the customer's eyes, the first time included. */
export function onPageShow(run: () => void) {
  const visible = usePageVisible()
  watch(visible, now => now && run(), { immediate: true })
}

/** Runs each time the page is covered, left for another tab or put into the background. */
export function onPageHide(run: () => void) {
  const visible = usePageVisible()
  watch(visible, now => !now && run())
}
