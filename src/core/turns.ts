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

/**
 * A late change of these could cost money or a booked time. So it is stored while it can still be made, and the next one
 * also waits for it in another tab, and after a restart of the app.
 */
const isStored = (subject: Subject) => /^(giftCards|newOrders|order-|points)/.test(subject)
const keyOf = (subject: Subject) => `change-${subject}`

/** Whether a stored change can still be made, perhaps one from before a restart. */
export const isUnderWay = (subject: Subject) => !!storage.get(keyOf(subject))

/** For a change from before a restart that has turned out to be made: the next one need not wait for it. */
export const forgetInterrupted = (subject: Subject) => storage.remove(keyOf(subject))

/** The end of the latest change in this tab. */
const latest: Partial<Record<Subject, Promise<void>>> = {}

/** For a question whose answer an earlier change can still alter. */
export async function afterChanges(subject: Subject) {
  await latest[subject]
  while (isUnderWay(subject)) await delay(200)
}

/**
 * Waits for the earlier changes. Resolves with a function that lets the next one start, which also starts after
 * `longest` ms.
 */
export async function takeTurn(subject: Subject, longest: number) {
  const earlier = afterChanges(subject)
  let end!: () => void
  latest[subject] = new Promise(resolve => (end = resolve))
  await earlier
  setTimeout(end, longest)
  if (!isStored(subject)) return end

  const id = randomId()
  storage.set(keyOf(subject), id, longest)
  return () => {
    end()
    if (storage.get(keyOf(subject)) === id) storage.remove(keyOf(subject))
  }
}
