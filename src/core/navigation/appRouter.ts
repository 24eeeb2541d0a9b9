import { createRouter, createWebHashHistory, type RouteLocationNormalized } from 'vue-router'
import { isGuarded, mayLeave } from './leaveGuard'
import { LINK_TOKENS, takeTokensFromAddress, withoutTokens } from './linkTokens'
import { type LivingPage, livesAt, showPage, topPage } from './stack'
import {
  addressOf,
  type Destination,
  findPage,
  firstTab,
  isTab,
  type PageParams,
  type Params,
  type RouteArgs,
  type RouteName,
  toValue,
} from './table'
import { finishWechatReturn } from './wechatReturn'

/** Decides on a navigation before it happens: another route to go to, or false to stay. */
export type Guard = (to: Destination) => Promise<Redirect | false | void> | Redirect | false | void
export type Redirect = { name: RouteName; params?: Params }

// the router starts from the address that these two leave
finishWechatReturn()
/** What came with the app's address or was taken out of one, for the next page that opens. */
export const launchQuery: PageParams = readQuery({
  ...takeTokensFromAddress(),
  ...Object.fromEntries(new URLSearchParams(location.search)),
})

const history = createWebHashHistory()
const router = createRouter({ history, routes: [{ path: '/:address(.*)*', component: {} }] })

/** How many pages of the app lie below the one on the screen. The history remembers it over a reload. */
let depth = 0

function readQuery(query: Record<string, unknown>): PageParams {
  const single = (value: unknown) => toValue(String((Array.isArray(value) ? value[0] : value) ?? ''))
  return Object.fromEntries(Object.entries(query).map(([key, value]) => [key, single(value)]))
}

function destinationOf(to: RouteLocationNormalized): Destination {
  const found = findPage(to.path) ?? { row: firstTab(), route: firstTab().routes?.[0], params: {} }
  return { ...found, params: { ...readQuery(to.query), ...found.params }, address: to.fullPath }
}

/** So long the browser may take to go back, in ms. */
const MOVING = 500
/** The page that was last left by a step back. */
let left: { page?: LivingPage; at: number } = { at: -Infinity }

export const appRouter = {
  /** Opens a page over this one; a page of the tab bar takes the place of all others. */
  push: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    isTab(name) ? startAnew(addressOf(name, params)) : pushAddress(addressOf(name, params)),

  replace: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    router.replace(addressOf(name, params)),

  /** Leaves every open page for this one. */
  replaceAll: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    startAnew(addressOf(name, params)),

  /**
   * Follows an address of the app itself, as links carry it: with or without "#" and "/" before it. `alone`
   * leaves every open page for it.
   */
  open(link: string, { replace = false, alone = false } = {}) {
    const address = link.replace(/^#?\/*/, '/')
    if (alone || findPage(address.split('?')[0])?.row.tab) return startAnew(address)
    return replace ? router.replace(address) : pushAddress(address)
  },

  /** Goes back; where there are not as many pages below, to the first tab. */
  back(steps = 1) {
    const now = performance.now()
    // a second tap may come before the browser has moved
    if (left.page === topPage() && now - left.at < MOVING) return
    left = { page: topPage(), at: now }
    if (depth >= steps) router.go(-steps)
    else void startAnew('/')
  },
}

function locate(address: string) {
  const { path, query } = router.resolve(address)
  return { path, query }
}

const pushAddress = (address: string) => router.push({ ...locate(address), state: { depth: depth + 1 } })

let unwinding: Promise<void> | undefined

async function startAnew(address: string) {
  await (unwinding ??= unwind().finally(() => (unwinding = undefined)))
  return router.replace({ ...locate(address), force: true, state: { depth: 0 } })
}

/** Browsers keep so many entries, and forget the oldest. */
const HISTORY_LIMIT = 50
const MOST_ROUNDS = 8

/**
 * Takes the browser back to the first page of the app without showing what lies between. Clicks inside a frame
 * have left entries that `depth` does not count, so it may take several rounds.
 */
async function unwind() {
  const { length } = window.history
  const isFull = length >= HISTORY_LIMIT
  for (let round = 0; depth > 0 && length > 1 && round < MOST_ROUNDS; round++) {
    await new Promise(resolve => {
      addEventListener('popstate', resolve, { once: true })
      // no event tells of a step inside a frame, or of one beyond the oldest entry
      if (round || isFull || document.querySelector('iframe')) setTimeout(resolve, 500)
      history.go(-Math.min(depth, length - 1), false)
    })
    depth = isFull ? 0 : (window.history.state?.depth ?? 0)
  }
  depth = 0
}

export async function startRouter(guard: Guard) {
  router.beforeEach(async to => {
    const stepsBack = depth - (window.history.state?.depth ?? depth)
    if (stepsBack > 0 && isGuarded()) {
      // the address stays that of the page while it asks: the router puts it back first
      const isBack = new Promise(resolve => addEventListener('popstate', resolve, { once: true }))
      void Promise.all([mayLeave(), isBack]).then(([yes]) => yes && router.go(-stepsBack))
      return false
    }

    const tokens = LINK_TOKENS.filter(key => to.query[key])
    if (tokens.length) {
      Object.assign(launchQuery, readQuery(Object.fromEntries(tokens.map(key => [key, to.query[key]]))))
      const alreadyShown = tokens.some(key => location.hash.includes(key))
      // forced, since the page may be the one that shows
      return {
        path: to.path,
        query: withoutTokens(to.query),
        force: true,
        ...(alreadyShown && { replace: true }),
      }
    }

    // let in before: the customer may go back to it from the login page
    if (stepsBack > 0 && livesAt(depth - stepsBack, to.fullPath)) return

    // a link has put its address into the history already: left there, it would be refused at every step back
    const isInHistory = router.resolve(history.location).fullPath === to.fullPath
    const decision = await guard(destinationOf(to))
    if (decision)
      return { ...locate(addressOf(decision.name, decision.params)), ...(isInHistory && { replace: true }) }
    // a refused start would leave the customer before an empty screen
    if (decision === false) return topPage() ? false : '/'
  })

  router.afterEach((to, _from, failure) => {
    if (failure) return
    // an address that was typed or followed as a plain link has no depth yet
    depth = window.history.state?.depth ?? (topPage() ? depth + 1 : 0)
    window.history.replaceState({ ...window.history.state, depth }, '')
    const destination = destinationOf(to)
    destination.params = { ...launchQuery, ...destination.params }
    for (const key of Object.keys(launchQuery)) delete launchQuery[key]
    showPage(destination, depth)
  })

  await router.push(history.location)
}

/** Runs after every page change. */
export const afterNavigation = (run: () => void) =>
  router.afterEach((_to, _from, failure) => void (failure || run()))
