import { watch } from 'vue'
import { createRouter, createWebHashHistory, type RouteLocationNormalized } from 'vue-router'
import { shell } from '../shell/bridge'
import { topLayer } from './layers'
import { beforeStepBack, isGuarded } from './leaveGuard'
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
/**
 * From the first page a step back leaves the site, and the browser asks nobody. So where it would lose something,
 * an open layer or work that has begun, the page gets a second entry, which the step takes instead. It lies half a
 * page above the first one.
 */
const SECOND_ENTRY = 0.5

// The router's record is the event's own. `history.state` is an older one in WebKit after a tap inside a frame.
const depthInHistory = () => history.state.depth as number | undefined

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
const noteStep = () => (left = { page: topPage(), at: performance.now() })
/** The app itself goes back just now. */
const isStepping = () => left.page === topPage() && performance.now() - left.at < MOVING

export const appRouter = {
  /** Opens a page over this one; a page of the tab bar takes the place of all others. */
  push: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    isTab(name) ? startAnew(addressOf(name, params)) : pushAddress(addressOf(name, params)),

  replace: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    replaceAddress(addressOf(name, params)),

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
    return replace ? replaceAddress(address) : pushAddress(address)
  },

  /** Goes back; where there are not as many pages below, to the first tab. */
  back(steps = 1) {
    // a second tap may come before the browser has moved
    if (isStepping()) return
    noteStep()
    if (depth >= steps) router.go(-steps)
    else void startAnew('/')
  },
}

function locate(address: string) {
  const { path, query } = router.resolve(address)
  return { path, query }
}

const pushAddress = (address: string) => router.push({ ...locate(address), state: { depth: depth + 1 } })

async function replaceAddress(address: string) {
  if (leavesSite()) await toFirstPage()
  return router.replace({ ...locate(address), state: { depth } })
}

let unwinding: Promise<void> | undefined
const toFirstPage = () => (unwinding ??= unwind().finally(() => (unwinding = undefined)))

async function startAnew(address: string) {
  await toFirstPage()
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
      history.go(-Math.min(Math.ceil(depth), length - 1), false)
    })
    depth = isFull ? 0 : (depthInHistory() ?? 0)
  }
  depth = 0
}

/** How far the browser has gone back from the page that shows. */
const missingSteps = () => depth - (depthInHistory() ?? depth)
/** On the second entry of the first page, a step back was meant for the site. */
const leavesSite = () => depth === SECOND_ENTRY

/** Whether a layer or the page has something to do before a step back. It is done when the address is back. */
function isHeld(stepsBack: number) {
  const layer = topLayer()
  // a question that has to be answered must not keep the customer in the site
  const wouldTrap = leavesSite() && !!layer && !layer.close
  const seeToIt = beforeStepBack({ ignoresLayers: isStepping() || wouldTrap })
  if (!seeToIt) return false

  async function whenPutBack() {
    const rest = missingSteps()
    if (rest > 0) {
      // a fast second press has gone further
      addEventListener('popstate', whenPutBack, { once: true })
      return router.go(Math.ceil(rest))
    }
    if (!(await seeToIt!())) return
    noteStep()
    router.go(-Math.ceil(stepsBack))
  }
  addEventListener('popstate', whenPutBack, { once: true })
  return true
}

export async function startRouter(guard: Guard) {
  router.beforeEach(async to => {
    const stepsBack = missingSteps()
    if (stepsBack > 0) {
      if (isHeld(stepsBack)) return false
      if (leavesSite()) window.history.back()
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
    if (stepsBack > 0 && livesAt(Math.floor(depth - stepsBack), to.fullPath)) return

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
    noteDepth()
    const destination = destinationOf(to)
    destination.params = { ...launchQuery, ...destination.params }
    for (const key of Object.keys(launchQuery)) delete launchQuery[key]
    showPage(destination, Math.floor(depth))
  })

  await router.push(history.location)

  // the shell asks before it goes back
  if (shell()) return
  watch(topLayer, layer => layer?.close && addSecondEntry(), { immediate: true })
  // before the page's own handlers, which may lead on
  addEventListener('click', () => isGuarded() && addSecondEntry(), { capture: true })
}

function addSecondEntry() {
  if (depth) return
  depth = SECOND_ENTRY
  history.push(history.location, { depth })
}

/** Writes into the history how deep its new entry lies. */
function noteDepth() {
  const { state } = history
  const known = depthInHistory()
  // an address that was typed or followed as a plain link: the router has counted it as the page before
  if (known === undefined && topPage()) Object.assign(state, { position: Number(state.position) + 1 })
  depth = known ?? (topPage() ? depth + 1 : 0)
  window.history.replaceState(Object.assign(state, { depth }), '')
}

/** Runs after every page change. */
export const afterNavigation = (run: () => void) =>
  router.afterEach((_to, _from, failure) => void (failure || run()))
