import { isSilence, Outdated } from './apiError'
import { isOnScreen, type LivingPage, topPage } from './navigation/stack'
import { whenReconnected } from './network'
import { toast, withLoading } from './notices'
import { session } from './session'

/** Between two questions while the customer waits, in ms. */
const PAUSE = 5000

/**
 * Makes a change at the back end, and settles when it is known what became of it. A change whose answer was lost may
 * have arrived all the same: then `hasArrived` asks how things stand, until it gets an answer. So a page offers the
 * same thing again only when nothing has happened. Gives undefined for a change that arrived without its reply.
 */
export async function untilKnown<T>(
  change: () => Promise<T>,
  hasArrived: () => Promise<boolean>,
): Promise<T | undefined> {
  const page = topPage()
  const isOver = session.note()
  try {
    return await change()
  } catch (failure) {
    if (!isSilence(failure)) throw failure
    const question = () => untilAnswered(hasArrived, isOver, page)
    if (await withLoading('正在确认结果', question, page)) return
    // said again, since the question may have taken long
    toast(failure.message)
    throw failure
  }
}

async function untilAnswered(ask: () => Promise<boolean>, isOver: () => boolean, page?: LivingPage) {
  while (!isOver()) {
    try {
      return await ask()
    } catch (failure) {
      if (!isSilence(failure)) throw failure
      await worthAsking(page)
    }
  }
  throw new Outdated()
}

/**
 * Resolves when the network or the customer is back. On the page that waits a pause is enough: a phone that has lost
 * its reception may never say so.
 */
function worthAsking(page?: LivingPage) {
  return new Promise<void>(resolve => {
    const forget = whenReconnected(end)
    const timer = page && isOnScreen(page) ? setTimeout(end, PAUSE) : undefined
    function end() {
      forget()
      clearTimeout(timer)
      resolve()
    }
  })
}
