import type { Chain } from './data'
import { Refusal } from './data/refusal'

export { Refusal }

/** What a reply function gets. */
export interface Call {
  /** The query of a GET, else the body. */
  data: Record<string, any> // eslint-disable-line @typescript-eslint/no-explicit-any -- whatever was sent
  /** The studio chain. Changes show in later replies. */
  chain: Chain
  /** The login token, when one was sent. */
  token?: string
  /** Gives the caller a login token. */
  logIn(token: string): void
}

/** Returns the payload, or throws a `Refusal`. */
export type Reply = (call: Call) => unknown

/** Replies by call: `'GET /appointment_platform/user/user/detail': call => …`. */
export type Replies = Record<string, Reply>

/** The logged-in customer, or undefined. For calls that need no login. */
export const customerIfLoggedIn = ({ chain, token = '' }: Call) =>
  chain.customers.find(({ userId }) => userId === chain.sessions.get(token))

/** The logged-in customer. Refuses the call when there is none. */
export function customerOf(call: Call) {
  const customer = customerIfLoggedIn(call)
  if (!customer) throw new Refusal('请先登录', 401)
  return customer
}
