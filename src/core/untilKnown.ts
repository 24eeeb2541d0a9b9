import { isSilence, Outdated } from './apiError'
import { isOnScreen, type LivingPage, topPage } from './navigation/stack'
import { whenReconnected } from './network'
import { toast, withLoading } from './notices'
import { session } from './session'

/** Between two checks, in ms. */
const PAUSE = 5000

/**
 * Makes a change and waits until its result is known. If the answer is lost, `hasArrived` asks the back end
 * whether the change was made, and repeats that until it gets an answer. So a page only offers a retry when
 * nothing has changed. Resolves with undefined when the change was made but its reply was lost.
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
    // again, since the first message may have disappeared during the check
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
 * Resolves when the network or the customer is back, and on the visible page also after a pause, since phones
 * without reception do not always report it.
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
