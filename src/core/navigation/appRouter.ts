import { watch } from 'vue'
import { shell } from '../shell/bridge'
import {
  addSecondEntry,
  browserDepth,
  depth,
  entriesOf,
  type EntryPlace,
  hasLeftSecondEntry,
  isOnClosedPage,
  moved,
  noteMove,
  returnToPage,
  STEP_TIME,
  stepBack,
  stepsGoneBack,
  toFirstEntry,
  writeEntry,
} from './browserHistory'
import { topLayer } from './layers'
import { asksBeforeLeaving, beforeStepBack } from './leaveGuard'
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
import { finishWechatReturn } from './wechatReturn'

// these two change the address before the router reads it
finishWechatReturn()
/**
 * Parameters for the next page, from the query before the "#" and from login tokens removed from addresses.
 */
export const launchQuery: PageParams = { ...takeTokensFromAddress(), ...readQuery(location.search) }

// What the app asks for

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
   * Opens an address of the app, with or without "#" and "/" at the start. `alone` closes all other pages,
   * `aboveHome` all except the home tab.
   */
  open(link: string, { replace = false, alone = false, aboveHome = false } = {}) {
    const address = normalise(link)
    if (alone || findPage(address.split('?')[0])?.row.tab) return openAlone(address)
    if (aboveHome) return openAboveHome(address)
    return replace ? replaceAddress(address) : pushAddress(address)
  },

  /** Goes back, or to the first tab when there are not enough pages. */
  back(steps = 1) {
    // ignore a second tap while the browser is going back
    if (isStepping()) return
    noteStep()
    // a single step stops at the page's first entry, where the page can ask before it is left
    void moved.then(() => (depth >= steps ? stepBack(steps > 1 ? entriesOf(steps) : 1) : openAlone('/')))
  },
}

/** Normalises an address of the app as the browser does. */
const normalise = (link: string) => new URL(link.replace(/^#?\/*/, '#/'), location.href).hash.slice(1)

const pushAddress = (address: string) => navigate(address, { depth: depth + 1 })

const replaceAddress = (address: string) => navigate(address, { depth, replace: true })

const ALONE = { depth: 0, replace: true, evenIfOpen: true }

async function openAlone(address: string) {
  await toFirstEntry(address)
  return navigate(address, ALONE)
}

async function openAboveHome(address: string) {
  // when the way there loads the app anew, the page opens alone
  if (!(await toFirstEntry(address))) return navigate(address, ALONE)
  // only its entry: the tab opens when the customer goes back to it
  writeEntry('/', ALONE)
  return pushAddress(address)
}

/** The page that the app's last step back has left. */
let lastStep: { page?: LivingPage; at: number } = { at: -Infinity }
const noteStep = () => (lastStep = { page: topPage(), at: performance.now() })
/** True while `appRouter.back` is in progress. */
const isStepping = () => lastStep.page === topPage() && performance.now() - lastStep.at < STEP_TIME

// How a page opens

/** Runs before a page opens. Returns another route to open, or a function to run instead. */
type Guard = (to: Destination) => Promise<Redirect | Instead | void>
export type Redirect = { name: RouteName; params?: Params }
export type Instead = () => void

let guard: Guard

interface Navigation extends EntryPlace {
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
  if (!decision) return openPage(address, navigation)
  if (typeof decision === 'object') return navigate(addressOf(decision.name, decision.params), navigation)
  // WebKit cannot leave for another site during a step in the history: "a link to another site leaves from the
  // page where it was followed"
  if (stepsGoneBack()) await returnToPage()
  decision()
  // at the start, there is no page to stay on
  if (!topPage()) return navigate('/', navigation)
}

function openPage(address: string, navigation: Navigation) {
  writeEntry(address, navigation)
  const destination = destinationOf(address)
  destination.params = { ...launchQuery, ...destination.params }
  for (const key of Object.keys(launchQuery)) delete launchQuery[key]
  showPage(destination, depth)
  for (const run of listeners) run()
}

const listeners = new Set<() => void>()

/** Runs after every page change. Returns a function to stop. */
export function afterNavigation(run: () => void) {
  listeners.add(run)
  return () => void listeners.delete(run)
}

// What the browser reports

addEventListener('popstate', followBrowser)

/** Handles steps back and forward in the browser, and links to "#…". */
function followBrowser(event: PopStateEvent) {
  const page = topPage()
  if (!page) return
  const address = normalise(location.hash)
  const wasSilent = !noteMove(event, address === page.address)
  if (wasSilent) return
  if (isOnClosedPage()) return void returnToPage()
  lastNavigation++

  const steps = stepsGoneBack()
  const askFirst = steps > 0 && findQuestion()
  if (askFirst) return void stayUntilAgreed(askFirst, steps)
  if (hasLeftSecondEntry()) {
    // if there is nothing before the first entry, the page stays open there
    writeEntry(page.address, { depth, replace: true })
    return stepBack(entriesOf(1))
  }

  const there: Navigation = { depth: browserDepth, replace: true, evenIfOpen: true }
  // without the guard, so that customers can go back from the login page
  if (steps > 0 && isOpenAt(browserDepth, address)) openPage(address, there)
  else void navigate(address, there)
}

/** Returns a function that closes the top layer or asks before this step back. Undefined if there is neither. */
function findQuestion() {
  const layer = topLayer()
  // a layer that needs an answer must not prevent leaving the site
  const wouldTrap = hasLeftSecondEntry() && !!layer && !layer.close
  const closing = pagesClosedAt(browserDepth)
  return beforeStepBack({ closing, ignoresLayers: isStepping() || wouldTrap })
}

/** Undoes the browser's step back, and repeats it if the customer agrees. */
async function stayUntilAgreed(askFirst: () => Promise<boolean>, steps: number) {
  const page = topPage()
  const isOwnStep = isStepping()
  await returnToPage()
  if (!(await askFirst()) || page !== topPage()) return
  // the app has gone back meanwhile, for example after a form was sent
  if (!isOwnStep && isStepping()) return
  noteStep()
  stepBack(steps)
}

// The start

export async function startRouter(guardOfApp: Guard) {
  guard = guardOfApp
  await navigate(location.hash, { depth: history.state?.depth ?? 0, replace: true })

  // the shell asks the app before it goes back
  if (shell()) return
  watch(topLayer, layer => layer?.close && addSecondEntry(), { immediate: true })
  // capturing, to run before the page's own handlers, which can open another page
  addEventListener('click', () => asksBeforeLeaving() && addSecondEntry(), { capture: true })
}
