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
  | 'payment'
  | 'points'
  | 'poses'
  | 'posts'
  | 'questionnaire'
  | 'rating'

/**
 * A late change of these could cost money or a booked time. So the next one also waits for it in another tab, and after
 * a restart of the app.
 */
const isCostly = (subject: Subject) =>
  subject.startsWith('order-') || ['giftCards', 'newOrders', 'payment', 'points'].includes(subject)

/** Stored while a change runs. */
const keyOf = (subject: Subject) => `change-${subject}`

/** The ids of this tab's changes since its start. */
const own = new Set<string>()

/** The latest turn in this tab, which can still be waiting for its start. */
const latest: Partial<Record<Subject, Promise<unknown>>> = {}

/** Whether a change can still be made, perhaps one from before a restart. */
export function isUnderWay(subject: Subject) {
  const id = storage.get<string>(keyOf(subject))
  return !!id && (own.has(id) || isCostly(subject))
}

/** For a change from before a restart that has turned out to be made: the next one need not wait for it. */
export const forgetInterrupted = (subject: Subject) => storage.remove(keyOf(subject))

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
    own.add(id)
    storage.set(keyOf(subject), id, longest)
    return () => void (storage.get(keyOf(subject)) === id && storage.remove(keyOf(subject)))
  })
  latest[subject] = turn
  return turn
}
