import { watch } from 'vue'
import { shell } from '../shell/bridge'
import { topLayer } from './layers'
import { beforeStepBack, isGuarded } from './leaveGuard'
import { splitTokens, takeTokensFromAddress } from './linkTokens'
import { type LivingPage, livesAt, showPage, topPage } from './stack'
import {
  addressOf,
  type Destination,
  destinationOf,
  findPage,
  isTab,
  type PageParams,
  type Params,
  readQuery,
  type RouteArgs,
  type RouteName,
} from './table'
import { finishWechatReturn } from './wechatReturn'

/** Runs before a page opens. Returns another route to open, or false to cancel. */
type Guard = (to: Destination) => Promise<Redirect | false | void> | Redirect | false | void
export type Redirect = { name: RouteName; params?: Params }

// these two change the address before the router reads it
finishWechatReturn()
/**
 * Parameters for the next page, from the query before the "#" and from login tokens removed from addresses.
 */
export const launchQuery: PageParams = { ...takeTokensFromAddress(), ...readQuery(location.search) }

/** Normalises an address of the app as the browser does. */
const spell = (link: string) => new URL(link.replace(/^#?\/*/, '#/'), location.href).hash.slice(1)

/** The number of pages below the current one. The history entries save it, so it survives a reload. */
let depth = 0
/**
 * Going back from the first page leaves the site without an event. To close a layer or ask before that, the
 * first page gets a second history entry, which the step back removes instead. Its depth is half a page.
 */
const SECOND_ENTRY = 0.5

/**
 * The depth of the browser's current entry. It differs from `depth` while a step back or forward is
 * processed.
 */
let browserDepth = 0
const stepsBack = () => Math.ceil(depth) - Math.ceil(browserDepth)
/** True for a step back from the second entry, which means that the customer wants to leave the site. */
const leavesSite = () => depth === SECOND_ENTRY

/** How long the browser can take to go back, in ms. */
const MOVING = 500
/** The page that the last step back has left. */
let left: { page?: LivingPage; at: number } = { at: -Infinity }
const noteStep = () => (left = { page: topPage(), at: performance.now() })
/** True while `appRouter.back` is in progress. */
const isStepping = () => left.page === topPage() && performance.now() - left.at < MOVING

export const appRouter = {
  /** Opens a page on top. Tab pages replace all others. */
  push: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    isTab(name) ? startAnew(addressOf(name, params)) : pushAddress(addressOf(name, params)),

  replace: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    replaceAddress(addressOf(name, params)),

  /** Opens a page and closes all others. */
  replaceAll: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    startAnew(addressOf(name, params)),

  /**
   * Opens an address of the app, with or without "#" and "/" at the start. `alone` closes all other pages.
   */
  open(link: string, { replace = false, alone = false } = {}) {
    const address = spell(link)
    if (alone || findPage(address.split('?')[0])?.row.tab) return startAnew(address)
    return replace ? replaceAddress(address) : pushAddress(address)
  },

  /** Goes back, or to the first tab when there are not enough pages. */
  back(steps = 1) {
    // ignore a second tap while the browser is going back
    if (isStepping()) return
    noteStep()
    if (depth >= steps) history.go(-steps)
    else void startAnew('/')
  },
}

const pushAddress = (address: string) => navigate(address, { depth: depth + 1 })

async function replaceAddress(address: string) {
  if (leavesSite()) await toFirstPage()
  return navigate(address, { depth, replace: true })
}

let unwinding: Promise<void> | undefined
const toFirstPage = () => (unwinding ??= unwind().finally(() => (unwinding = undefined)))

async function startAnew(address: string) {
  await toFirstPage()
  return navigate(address, { depth: 0, replace: true, anew: true })
}

/** Browsers keep this many entries and drop the oldest. */
const HISTORY_LIMIT = 50
const MOST_ROUNDS = 8

/**
 * Goes back to the first history entry of the app without showing the pages in between. Clicks in frames add
 * entries that `depth` does not count, so this can take several rounds.
 */
async function unwind() {
  const { length } = history
  const isFull = length >= HISTORY_LIMIT
  for (let round = 0; depth > 0 && length > 1 && round < MOST_ROUNDS; round++) {
    await new Promise(resolve => {
      addEventListener('popstate', resolve, { once: true })
      // steps inside a frame and beyond the oldest entry fire no event
      if (round || isFull || document.querySelector('iframe')) setTimeout(resolve, 500)
      history.go(-Math.min(Math.ceil(depth), length - 1))
    })
    depth = isFull ? 0 : browserDepth
  }
  depth = 0
}

let guard: Guard

interface Navigation {
  /** The number of pages below the new one. */
  depth: number
  /** Replaces the current history entry. */
  replace?: boolean
  /** Opens the page even if it is the current one. */
  anew?: boolean
}

/** Numbers the navigations, so that a newer one cancels those that still wait for the guard. */
let begun = 0

async function navigate(link: string, navigation: Navigation): Promise<void> {
  const own = ++begun
  const { rest: address, tokens } = splitTokens(spell(link))
  Object.assign(launchQuery, tokens)
  const isOpen = address === topPage()?.address && !Object.keys(tokens).length
  if (isOpen && !navigation.anew) return

  const decision = await guard(destinationOf(address))
  if (own !== begun) return
  if (decision) return navigate(addressOf(decision.name, decision.params), navigation)
  if (decision !== false) return open(address, navigation)
  // at the start, there is no page to stay on
  if (!topPage()) return navigate('/', navigation)
  if (stepsBack()) putBack()
}

function open(address: string, navigation: Navigation) {
  writeEntry(address, navigation)
  const destination = destinationOf(address)
  destination.params = { ...launchQuery, ...destination.params }
  for (const key of Object.keys(launchQuery)) delete launchQuery[key]
  showPage(destination, Math.floor(depth))
  for (const run of listeners) run()
}

function writeEntry(address: string, { depth: newDepth, replace }: Navigation) {
  depth = browserDepth = newDepth
  if (replace) history.replaceState({ ...history.state, depth }, '', `#${address}`)
  else history.pushState({ depth }, '', `#${address}`)
}

const listeners = new Set<() => void>()

/** Runs after every page change. Returns a function to stop. */
export function afterNavigation(run: () => void) {
  listeners.add(run)
  return () => void listeners.delete(run)
}

addEventListener('popstate', followBrowser)

/** Handles steps back and forward in the browser, and links to "#…". */
function followBrowser({ state }: PopStateEvent) {
  // links and typed addresses create entries without a state
  browserDepth = state?.depth ?? depth + 1
  if (unwinding || !topPage()) return
  // after a tap in a frame, WebKit's `history.state` is outdated, but the event's state is correct
  history.replaceState({ ...state, depth: browserDepth }, '')
  if (whenPutBack) return finishPutBack()
  begun++

  const steps = stepsBack()
  const mayLeave = steps > 0 && askBeforeStepBack()
  if (mayLeave)
    return putBack(async () => {
      if (!(await mayLeave())) return
      noteStep()
      history.go(-steps)
    })
  if (steps > 0 && leavesSite()) history.back()

  const address = spell(location.hash)
  const there: Navigation = { depth: browserDepth, replace: true, anew: true }
  // without the guard, so that customers can go back from the login page
  if (steps > 0 && livesAt(Math.floor(browserDepth), address)) open(address, there)
  else void navigate(address, there)
}

/** The layer to close or the question to ask before a step back, if any. */
function askBeforeStepBack() {
  const layer = topLayer()
  // a layer that needs an answer must not prevent leaving the site
  const wouldTrap = leavesSite() && !!layer && !layer.close
  return beforeStepBack({ ignoresLayers: isStepping() || wouldTrap })
}

let whenPutBack: (() => unknown) | undefined

/** Returns the browser to the entry of the current page, then runs `then`. */
function putBack(then: () => unknown = () => {}) {
  whenPutBack = then
  history.go(stepsBack())
}

function finishPutBack() {
  // the customer has gone back further meanwhile
  if (stepsBack()) return history.go(stepsBack())
  const then = whenPutBack!
  whenPutBack = undefined
  then()
}

export async function startRouter(guardOfApp: Guard) {
  guard = guardOfApp
  await navigate(location.hash, { depth: history.state?.depth ?? 0, replace: true })

  // the shell asks the app before it goes back
  if (shell()) return
  watch(topLayer, layer => layer?.close && addSecondEntry(), { immediate: true })
  // capturing, to run before the page's own handlers, which can open another page
  addEventListener('click', () => isGuarded() && addSecondEntry(), { capture: true })
}

function addSecondEntry() {
  if (!depth) writeEntry(topPage()!.address, { depth: SECOND_ENTRY })
}
