import { delay } from 'es-toolkit'
import { gotNoReply, isRefusal, Outdated } from './apiError'
import { TIMEOUT } from './http'
import { isOnScreen, type LivingPage, topPage } from './navigation/stack'
import { whenReconnected } from './network'
import { toast, withLoading } from './notices'
import { silently } from './request'
import { session } from './session'
import { tellFailure } from './tellFailure'
import { phoneClock } from './time'
import { type Subject, takeTurn } from './turns'

/** Between two checks, in ms. */
const PAUSE = 5000
/**
 * The back end can still make a change after the app has given up on it. That is no longer expected once this
 * many times as long has passed as the call took to fail.
 */
const PATIENCE = 3
const CHECKING = '正在确认结果'

/**
 * Makes a change and waits until its result is known. If the reply is lost, `hasArrived` is called until the
 * change was made, or can no longer be made. So a page only offers a retry when nothing has changed.
 * Resolves with undefined if the change was made but its reply was lost.
 *
 * Changes of the same subject wait for each other, so that a slow one cannot overwrite the customer's later choice.
 * So `change` must not call this function itself.
 *
 * `notMade` is the toast for customers who have left the page when no answer came and nothing has changed. Without it,
 * they are told nothing.
 */
export async function untilKnown<T>(
  subject: Subject,
  change: () => Promise<T>,
  hasArrived: () => Promise<boolean>,
  notMade?: string,
): Promise<T | undefined> {
  const page = topPage()
  const hasLoggedOut = session.watchEnd()
  const endTurn = await withLoading('正在确认上一次操作', () => takeTurn(subject, PATIENCE * TIMEOUT), page)
  try {
    if (hasLoggedOut()) throw new Outdated()
    return await make(change, () => untilAnswered(hasArrived, hasLoggedOut), page, notMade)
  } finally {
    endTurn()
  }
}

/**
 * For a change that can only be made once. A refusal counts as success if it has been made already, for example on
 * another phone.
 */
export const makeOnce = (subject: Subject, change: () => Promise<unknown>, isMade: () => Promise<boolean>) =>
  untilKnown(subject, change, isMade).catch(async failure => {
    if (!isRefusal(failure) || !(await isMade())) throw failure
  })

/**
 * In place of `unlessLeft`, for an action that goes on when the customer leaves the page. Rejects silently if they have
 * logged out meanwhile, so that its change is not made for somebody else.
 */
export async function unlessLoggedOut<T>(work: Promise<T>): Promise<T> {
  const hasLoggedOut = session.watchEnd()
  const result = await work
  if (hasLoggedOut()) throw new Outdated()
  return result
}

async function make<T>(
  change: () => Promise<T>,
  hasArrived: () => Promise<boolean>,
  page?: LivingPage,
  notMade?: string,
) {
  const sentAt = phoneClock()
  try {
    return await change()
  } catch (failure) {
    if (!gotNoReply(failure)) throw failure
    // a login or a phone that was asleep can have taken longer than the call itself
    const duration = Math.min(phoneClock() - sentAt, TIMEOUT)
    const deadline = phoneClock() + (PATIENCE - 1) * duration
    const checkResult = async () => {
      while (!(await hasArrived())) {
        const timeLeft = deadline - phoneClock()
        if (timeLeft <= 0) return false
        await delay(Math.min(PAUSE, timeLeft))
      }
      return true
    }
    if (await withLoading(CHECKING, checkResult, page)) return
    // show the message again, since it can have disappeared during the check
    if (!page || isOnScreen(page)) toast(failure.message)
    else if (notMade) toast(notMade)
    throw failure
  }
}

/** Repeats the check until the back end has answered it. */
async function untilAnswered(check: () => Promise<boolean>, hasLoggedOut: () => boolean) {
  for (let tries = 1; !hasLoggedOut(); tries++) {
    try {
      return await silently(check)
    } catch (failure) {
      if (!gotNoReply(failure)) tellFailure(failure)
      await new Promise<void>(resolve => whenReconnected(resolve, tries))
    }
  }
  throw new Outdated()
}
