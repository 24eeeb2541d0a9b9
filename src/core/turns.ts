import { delay } from 'es-toolkit'
import { randomId } from './random'
import { storage } from './storage'

/** What a change is about. Changes of the same subject wait for each other. */
export type Subject =
  | 'account'
  | 'cart'
  | 'charm'
  | 'companyShoot'
  | 'coupons'
  | 'giftCards'
  | 'invoices'
  | 'newOrders'
  | `order-${string}`
  | 'points'
  | 'poses'
  | 'posts'
  | 'questionnaire'
  | 'rating'

/** Stored while a change runs, so that the next one also waits in another tab, and after a restart of the app. */
const keyOf = (subject: Subject) => `change-${subject}`

/** The latest turn in this tab, which can still be waiting for its start. */
const latest: Partial<Record<Subject, Promise<unknown>>> = {}

/** Whether a change can still be made, perhaps one from before a restart. */
export const isUnderWay = (subject: Subject) => !!storage.get(keyOf(subject))

/** For a change from before a restart that has turned out to be made: the next one need not wait for it. */
export const endChange = (subject: Subject) => storage.remove(keyOf(subject))

/** For a question whose answer an earlier change can still alter. */
export async function afterChanges(subject: Subject) {
  await latest[subject]
  while (isUnderWay(subject)) await delay(200)
}

/**
 * Waits for the earlier changes. Resolves with a function that lets the next one start, which also starts after
 * `longest` ms.
 */
export function takeTurn(subject: Subject, longest: number) {
  const turn = afterChanges(subject).then(() => {
    const id = randomId()
    storage.set(keyOf(subject), id, longest)
    return () => void (storage.get(keyOf(subject)) === id && endChange(subject))
  })
  latest[subject] = turn
  return turn
}
