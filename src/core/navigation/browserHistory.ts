import { finishJump, forgetJump, rememberJump } from './unfinishedJump'

/*
 * The browser's history as the router needs it: each page has an entry, and the app can go back to any of them.
 * Browsers have a few peculiarities that get in the way. A title in quotes names the browser test that shows
 * one, in `goingBack.spec.ts` or `leaving.spec.ts`.
 */

// it changes the entry that everything below reads
finishJump()

/**
 * The first entry that is known to belong to this document. In a tab that the browser has restored, those below are
 * documents of their own; after a reload, they are not, but it looks the same until the browser goes there.
 */
let start: number = history.state?.entry ?? 0

/** The number of pages below the current one. The entries save it, so it survives a reload. */
export let depth = 0
/** The number of entries below. A page can have two: see `addSecondEntry`. */
let entry = start
/** The same two for the browser's current entry. They differ while a step back or forward is processed. */
export let browserDepth = 0
let browserEntry = start
/** The last entry of each page up to the current one, by depth. */
const entries: number[] = history.state?.entries ?? []
/** How many entries the browser has gone back from the current page; negative after a step forward. */
export const stepsGoneBack = () => entry - browserEntry

/**
 * After a jump home, the entries of the closed pages are still ahead, until a new one replaces them: "after a jump
 * home, a step forward opens none of the closed pages".
 */
let hasClosedAhead = false
/** True when the browser has gone forward to one of them. */
export const isOnClosedPage = () => hasClosedAhead && browserEntry > entry

export interface EntryPlace {
  /** The number of pages below the new one. */
  depth: number
  /** Replaces the current entry. */
  replace?: boolean
}

export function writeEntry(address: string, { depth: newDepth, replace }: EntryPlace) {
  depth = browserDepth = newDepth
  if (replace) history.replaceState({ ...history.state, ...placeAt(browserEntry) }, '', `#${address}`)
  else addEntry({}, `#${address}`)
}

function addEntry(state: object, address?: string) {
  history.pushState({ ...state, ...placeAt(browserEntry + 1) }, '', address)
  hasClosedAhead = false
  forgetJump()
}

/** Moves the current page to this entry, and returns what the entry saves. */
function placeAt(newEntry: number) {
  entries[depth] = entry = browserEntry = newEntry
  return { depth, entry, entries }
}

/**
 * How many entries to go back to close this many pages, some of which can have two: "several pages can be closed at once
 * in a tab that the browser has restored". To leave the site, it is one.
 */
export const entriesOf = (pages: number) => entry - entries[depth - pages] || pages

/** Notes where the browser has gone. False when the app has moved it silently. */
export function noteMove({ state }: PopStateEvent, isCurrentAddress: boolean) {
  // links and typed addresses have no state; they create an entry, except for the current address
  const added = isCurrentAddress ? 0 : 1
  browserDepth = state?.depth ?? depth + added
  browserEntry = state?.entry ?? entry + added
  // after a tap in a frame, WebKit's `history.state` is outdated, but the event's state is correct
  history.replaceState({ ...state, depth: browserDepth, entry: browserEntry }, '')
  start = Math.min(start, browserEntry)
  if (isSilent) return false
  if (!state) hasClosedAhead = false
  return true
}

/** How long the browser can take for a step, in ms. */
export const STEP_TIME = 500

/** Goes to another entry and waits for it, `limit` ms at most. Resolves with undefined if it did not come. */
const go = (steps: number, limit = STEP_TIME) =>
  new Promise<PopStateEvent | undefined>(resolve => {
    addEventListener('popstate', resolve, { once: true })
    setTimeout(resolve, limit)
    history.go(steps)
  })

/**
 * Resolves after the steps that the app has started. Pages open only then, because an entry that is added
 * during a step gets a wrong place: "a page that opens during a step back can be left".
 */
export let moved = Promise.resolve<unknown>(undefined)
export const stepBack = (steps: number) => void (moved = moved.then(() => go(-steps)))

/** True while the app moves in the history without changing the page. */
let isSilent = false
const moveSilently = (move: () => Promise<void>) =>
  (moved = moved.then(async () => {
    isSilent = true
    await move()
    isSilent = false
  }))

const MAX_ROUNDS = 8

/** Returns the browser to the entry of the current page. */
export const returnToPage = () =>
  moveSilently(async () => {
    // the customer can go back further meanwhile: "several quick steps back ask only once, and the page stays"
    for (let round = 0; stepsGoneBack() && round < MAX_ROUNDS; round++)
      // after a page has opened during a step back, Chrome only takes single steps
      await go(round ? Math.sign(stepsGoneBack()) : stepsGoneBack())
  })

/**
 * A step back that leaves the document comes without an event. To close a layer or ask before that, the page gets a
 * second entry, which the step back removes instead: "going back closes the layers first, and then leaves the
 * page", "a page also asks in a tab that the browser has restored".
 */
export function addSecondEntry() {
  if (entry <= start) addEntry(history.state)
}
/** True after a step back from there, which means that the customer wants to leave the page. */
export const hasLeftSecondEntry = () => browserEntry < entry && browserDepth === depth

/**
 * Goes back to the app's first entry without showing the pages in between, to open `address` there.
 *
 * In a tab that the browser has restored, the entries below are documents of their own, and this step loads the
 * app anew. Then `finishJump` opens the address: "a jump home arrives in a tab that the browser has restored, even
 * when it loads slowly".
 */
export async function toFirstEntry(address: string) {
  let isThere = true
  await moveSilently(async () => {
    hasClosedAhead = true
    if (!browserEntry) return
    rememberJump(address)
    isThere = await reachFirstEntry()
    if (isThere) forgetJump()
    depth = entry = browserEntry = 0
  })
  return isThere
}

/**
 * Browsers keep this many entries and drop the oldest: "all pages can be closed, even more than the browser
 * history keeps".
 */
const HISTORY_LIMIT = 50

/**
 * False when the browser is still loading the entry. It can take several rounds, because taps in frames add
 * entries that `depth` does not count: "all pages can be closed after navigation in a frame".
 */
async function reachFirstEntry() {
  const { length } = history
  const isFull = length >= HISTORY_LIMIT
  for (let round = 0; browserEntry > 0 && length > 1 && round < MAX_ROUNDS; round++) {
    // steps inside a frame and beyond the oldest entry fire no event
    const firesEvent = start > 0 || !(round || isFull || document.querySelector('iframe'))
    const event = await go(-Math.min(browserEntry, length - 1), firesEvent ? 10 * STEP_TIME : STEP_TIME)
    // another step would lead out of the app
    if (firesEvent && !event) return false
    // in a full history, the first page's entry can be gone
    if (isFull) browserEntry = 0
  }
  return true
}
