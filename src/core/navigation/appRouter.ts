import { watch } from 'vue'
import { shell } from '../shell/bridge'
import { topLayer } from './layers'
import { beforeStepBack, isGuarded } from './leaveGuard'
import { splitTokens, takeTokensFromAddress } from './linkTokens'
import { isOpenAt, type LivingPage, pagesClosedAt, showPage, topPage } from './stack'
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
import { finishJump, forgetJump, rememberJump } from './unfinishedJump'
import { finishWechatReturn } from './wechatReturn'

/** Runs before a page opens. Returns another route to open, or a function to run instead. */
type Guard = (to: Destination) => Promise<Redirect | Instead | void>
export type Redirect = { name: RouteName; params?: Params }
export type Instead = () => void

// these three change the address before the router reads it
finishJump()
finishWechatReturn()
/**
 * Parameters for the next page, from the query before the "#" and from login tokens removed from addresses.
 */
export const launchQuery: PageParams = { ...takeTokensFromAddress(), ...readQuery(location.search) }

/** Normalises an address of the app as the browser does. */
const normalise = (link: string) => new URL(link.replace(/^#?\/*/, '#/'), location.href).hash.slice(1)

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
const isOnSecondEntry = () => depth === SECOND_ENTRY

/** How long the browser can take to go back, in ms. */
const STEP_TIME = 500
/** The page that the last step back has left. */
let lastStep: { page?: LivingPage; at: number } = { at: -Infinity }
const noteStep = () => (lastStep = { page: topPage(), at: performance.now() })
/** True while `appRouter.back` is in progress. */
const isStepping = () => lastStep.page === topPage() && performance.now() - lastStep.at < STEP_TIME

export const appRouter = {
  /** Opens a page on top. Tab pages replace all others. */
  push: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    isTab(name) ? openAlone(addressOf(name, params)) : pushAddress(addressOf(name, params)),

  replace: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    replaceAddress(addressOf(name, params)),

  /** Opens a page and closes all others. */
  replaceAll: <Name extends RouteName>(name: Name, ...[params]: RouteArgs<Name>) =>
    openAlone(addressOf(name, params)),

  /**
   * Opens an address of the app, with or without "#" and "/" at the start. `alone` closes all other pages.
   */
  open(link: string, { replace = false, alone = false } = {}) {
    const address = normalise(link)
    if (alone || findPage(address.split('?')[0])?.row.tab) return openAlone(address)
    return replace ? replaceAddress(address) : pushAddress(address)
  },

  /** Goes back, or to the first tab when there are not enough pages. */
  back(steps = 1) {
    // ignore a second tap while the browser is going back
    if (isStepping()) return
    noteStep()
    void moved.then(() => (depth >= steps ? stepBack(steps) : openAlone('/')))
  },
}

const pushAddress = (address: string) => navigate(address, { depth: depth + 1 })

async function replaceAddress(address: string) {
  if (isOnSecondEntry()) await toFirstPage(address)
  return navigate(address, { depth, replace: true })
}

async function openAlone(address: string) {
  await toFirstPage(address)
  return navigate(address, { depth: 0, replace: true, evenIfOpen: true })
}

/** Goes to another history entry and waits for it, `limit` ms at most. */
const go = (steps: number, limit = STEP_TIME) =>
  new Promise<unknown>(resolve => {
    addEventListener('popstate', resolve, { once: true })
    setTimeout(resolve, limit)
    history.go(steps)
  })

/**
 * Resolves after the steps in the history that the app has started. Pages open only then, because an entry that
 * is added during a step gets a wrong place.
 */
let moved = Promise.resolve<unknown>(undefined)
const stepBack = (steps: number) => void (moved = moved.then(() => go(-steps)))

/** True while the app moves in the history without changing the page. */
let isSilent = false
const moveSilently = (move: () => Promise<void>) =>
  (moved = moved.then(async () => {
    isSilent = true
    await move()
    isSilent = false
  }))

/** True after `toFirstPage`, until a new entry replaces those of the closed pages. */
let hasClosedAhead = false

/** Browsers keep this many entries and drop the oldest. */
const HISTORY_LIMIT = 50
const MAX_ROUNDS = 8

/** Whether the app was reloaded or restored above its first page, whose entry can be another document. */
const hasRestarted = history.state?.depth > 0

/**
 * Goes back to the first history entry of the app without showing the pages in between, to open `address`
 * there. Clicks in frames add entries that `depth` does not count, so this can take several rounds.
 */
const toFirstPage = (address: string) =>
  moveSilently(async () => {
    hasClosedAhead = true
    const { length } = history
    const isFull = length >= HISTORY_LIMIT
    for (let round = 0; depth > 0 && length > 1 && round < MAX_ROUNDS; round++) {
      rememberJump(address)
      // steps inside a frame and beyond the oldest entry fire no event
      const canFail = !hasRestarted && (round > 0 || isFull || !!document.querySelector('iframe'))
      const event = await go(-Math.min(Math.ceil(depth), length - 1), canFail ? STEP_TIME : 10 * STEP_TIME)
      if (event) forgetJump()
      // the browser is still loading that entry, and another step would lead out of the app
      else if (!canFail) break
      depth = isFull ? 0 : browserDepth
    }
    depth = 0
  })

let guard: Guard

interface Navigation {
  /** The number of pages below the new one. */
  depth: number
  /** Replaces the current history entry. */
  replace?: boolean
  /** Opens the page even if it is the current one. */
  evenIfOpen?: boolean
}

/** Numbers the navigations, so that a newer one cancels those that still wait for the guard. */
let lastNavigation = 0

async function navigate(link: string, navigation: Navigation): Promise<void> {
  const own = ++lastNavigation
  const { rest: address, tokens } = splitTokens(normalise(link))
  Object.assign(launchQuery, tokens)
  const isOpen = address === topPage()?.address && !Object.keys(tokens).length
  if (isOpen && !navigation.evenIfOpen) return

  const decision = await guard(destinationOf(address))
  await moved
  if (own !== lastNavigation) return
  if (!decision) return open(address, navigation)
  if (typeof decision === 'object') return navigate(addressOf(decision.name, decision.params), navigation)
  // WebKit cannot leave for another site during a step in the history, so finish that first
  if (stepsBack()) return putBack(decision)
  decision()
  // at the start, there is no page to stay on
  if (!topPage()) return navigate('/', navigation)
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
  if (replace) return history.replaceState({ ...history.state, depth }, '', `#${address}`)
  history.pushState({ depth }, '', `#${address}`)
  hasClosedAhead = false
  forgetJump()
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
  // links and typed addresses have no state; they create an entry, except for the current address
  const address = normalise(location.hash)
  browserDepth = state?.depth ?? (address === topPage()?.address ? depth : depth + 1)
  if (!topPage()) return
  // after a tap in a frame, WebKit's `history.state` is outdated, but the event's state is correct
  history.replaceState({ ...state, depth: browserDepth }, '')
  if (isSilent) return
  // a link creates an entry, a step forward leads to a closed page
  if (!state) hasClosedAhead = false
  else if (hasClosedAhead && browserDepth > depth) return putBack()
  lastNavigation++

  const page = topPage()
  const steps = stepsBack()
  const isOwnStep = isStepping()
  const mayLeave = steps > 0 && askBeforeStepBack()
  if (mayLeave)
    return putBack(async () => {
      if (!(await mayLeave()) || page !== topPage()) return
      // the app has gone back meanwhile, for example after a form was sent
      if (!isOwnStep && isStepping()) return
      noteStep()
      stepBack(steps)
    })
  if (steps > 0 && isOnSecondEntry()) history.back()

  const there: Navigation = { depth: browserDepth, replace: true, evenIfOpen: true }
  // without the guard, so that customers can go back from the login page
  if (steps > 0 && isOpenAt(Math.floor(browserDepth), address)) open(address, there)
  else void navigate(address, there)
}

/** The layer to close or the question to ask before a step back, if any. */
function askBeforeStepBack() {
  const layer = topLayer()
  // a layer that needs an answer must not prevent leaving the site
  const wouldTrap = isOnSecondEntry() && !!layer && !layer.close
  const closing = pagesClosedAt(Math.floor(browserDepth))
  return beforeStepBack({ closing, ignoresLayers: isStepping() || wouldTrap })
}

/** Returns the browser to the entry of the current page, then runs `then`. */
async function putBack(then?: () => unknown) {
  await moveSilently(async () => {
    // the customer can go back further meanwhile
    for (let round = 0; stepsBack() && round < MAX_ROUNDS; round++)
      // after a page has opened during a step back, Chrome only takes single steps
      await go(round ? Math.sign(stepsBack()) : stepsBack())
  })
  then?.()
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
