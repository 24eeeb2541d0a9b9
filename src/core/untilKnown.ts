import { gotNoReply, Outdated } from './apiError'
import { isOnScreen, type LivingPage, topPage } from './navigation/stack'
import { whenReconnected } from './network'
import { toast, withLoading } from './notices'
import { session } from './session'

/** Between two checks, in ms. */
const PAUSE = 5000

/**
 * Makes a change and waits until its result is known. If the reply is lost, `hasArrived` is called until the
 * back end has answered whether the change was made. So a page only offers a retry when nothing has changed.
 * Resolves with undefined if the change was made but its reply was lost.
 */
export async function untilKnown<T>(
  change: () => Promise<T>,
  hasArrived: () => Promise<boolean>,
): Promise<T | undefined> {
  const page = topPage()
  const hasLoggedOut = session.watchEnd()
  try {
    return await change()
  } catch (failure) {
    if (!gotNoReply(failure)) throw failure
    const checkResult = () => untilAnswered(hasArrived, hasLoggedOut, page)
    if (await withLoading('正在确认结果', checkResult, page)) return
    // show the message again, since it can have disappeared during the check
    toast(failure.message)
    throw failure
  }
}

async function untilAnswered(check: () => Promise<boolean>, hasLoggedOut: () => boolean, page?: LivingPage) {
  while (!hasLoggedOut()) {
    try {
      return await check()
    } catch (failure) {
      if (!gotNoReply(failure)) throw failure
      await untilNextCheck(page)
    }
  }
  throw new Outdated()
}

/**
 * Resolves when the network or the customer is back. On the visible page, it also resolves after a pause,
 * since phones do not always report that they are online again.
 */
function untilNextCheck(page?: LivingPage) {
  return new Promise<void>(resolve => {
    const cancel = whenReconnected(end)
    const timer = page && isOnScreen(page) ? setTimeout(end, PAUSE) : undefined
    function end() {
      cancel()
      clearTimeout(timer)
      resolve()
    }
  })
}
