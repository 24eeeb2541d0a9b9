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

/** Decides on a navigation before it happens: another route to go to, or false to stay. */
export type Guard = (to: Destination) => Promise<Redirect | false | void> | Redirect | false | void
export type Redirect = { name: RouteName; params?: Params }

// the router starts from the address that these two leave
finishWechatReturn()
/** What came with the app's address or was taken out of one, for the next page that opens. */
export const launchQuery: PageParams = { ...takeTokensFromAddress(), ...readQuery(location.search) }

/** An address of the app as the browser spells it behind the "#". */
const spell = (link: string) => new URL(link.replace(/^#?\/*/, '#/'), location.href).hash.slice(1)

/** How many pages of the app lie below the one on the screen. The history remembers it over a reload. */
let depth = 0
/**
 * From the first page a step back leaves the site, and the browser asks nobody. So where it would lose something,
 * an open layer or work that has begun, the page gets a second entry, which the step takes instead. It lies half a
 * page above the first one.
 */
const SECOND_ENTRY = 0.5

/** The depth of the browser's own entry. During a step back or forward it is ahead of the page that shows. */
let browserDepth = 0
const stepsBack = () => Math.ceil(depth) - Math.ceil(browserDepth)
/** On the second entry of the first page, a step back was meant for the site. */
const leavesSite = () => depth === SECOND_ENTRY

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
    const address = spell(link)
    if (alone || findPage(address.split('?')[0])?.row.tab) return startAnew(address)
    return replace ? replaceAddress(address) : pushAddress(address)
  },

  /** Goes back; where there are not as many pages below, to the first tab. */
  back(steps = 1) {
    // a second tap may come before the browser has moved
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

/** Browsers keep so many entries, and forget the oldest. */
const HISTORY_LIMIT = 50
const MOST_ROUNDS = 8

/**
 * Takes the browser back to the first page of the app without showing what lies between. Clicks inside a frame
 * have left entries that `depth` does not count, so it may take several rounds.
 */
async function unwind() {
  const { length } = history
  const isFull = length >= HISTORY_LIMIT
  for (let round = 0; depth > 0 && length > 1 && round < MOST_ROUNDS; round++) {
    await new Promise(resolve => {
      addEventListener('popstate', resolve, { once: true })
      // no event tells of a step inside a frame, or of one beyond the oldest entry
      if (round || isFull || document.querySelector('iframe')) setTimeout(resolve, 500)
      history.go(-Math.min(Math.ceil(depth), length - 1))
    })
    depth = isFull ? 0 : browserDepth
  }
  depth = 0
}

let guard: Guard

interface Navigation {
  /** How many pages of the app will lie below this one. */
  depth: number
  /** Takes the place of the browser's entry. */
  replace?: boolean
  /** Also opens the page that shows already. */
  anew?: boolean
}

/** Counts the navigations: one that has waited for the guard is given up when another has begun. */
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
  // a refused start would leave the customer before an empty screen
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

/** Runs after every page change; the answer ends that. */
export function afterNavigation(run: () => void) {
  listeners.add(run)
  return () => void listeners.delete(run)
}

addEventListener('popstate', followBrowser)

/** Follows the browser to another entry of its history: back, forward, or to a plain link. */
function followBrowser({ state }: PopStateEvent) {
  // a plain link, or an address that was typed, has made an entry without a state
  browserDepth = state?.depth ?? depth + 1
  if (unwinding || !topPage()) return
  // after a tap inside a frame, WebKit has an older state in `history.state` than in the event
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
  // let in before: the customer may go back to it from the login page
  if (steps > 0 && livesAt(Math.floor(browserDepth), address)) open(address, there)
  else void navigate(address, there)
}

/** What a layer or the page does before a step back, if there is anything. */
function askBeforeStepBack() {
  const layer = topLayer()
  // a question that has to be answered must not keep the customer in the site
  const wouldTrap = leavesSite() && !!layer && !layer.close
  return beforeStepBack({ ignoresLayers: isStepping() || wouldTrap })
}

let whenPutBack: (() => unknown) | undefined

/** Brings the browser back to the page that shows. */
function putBack(then: () => unknown = () => {}) {
  whenPutBack = then
  history.go(stepsBack())
}

function finishPutBack() {
  // a fast second press has gone further
  if (stepsBack()) return history.go(stepsBack())
  const then = whenPutBack!
  whenPutBack = undefined
  then()
}

export async function startRouter(guardOfApp: Guard) {
  guard = guardOfApp
  await navigate(location.hash, { depth: history.state?.depth ?? 0, replace: true })

  // the shell asks before it goes back
  if (shell()) return
  watch(topLayer, layer => layer?.close && addSecondEntry(), { immediate: true })
  // before the page's own handlers, which may lead on
  addEventListener('click', () => isGuarded() && addSecondEntry(), { capture: true })
}

function addSecondEntry() {
  if (!depth) writeEntry(topPage()!.address, { depth: SECOND_ENTRY })
}
