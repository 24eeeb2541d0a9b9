import type { Chain } from './data'
import { Refusal } from './data/refusal'

export { Refusal }

/** What a reply knows of the call that it answers. */
export interface Call {
  /** The query of a GET, else the body. */
  data: Record<string, any> // eslint-disable-line @typescript-eslint/no-explicit-any -- whatever was sent
  /** The studio chain: what a reply changes there shows in the next one. */
  chain: Chain
  /** The login token, when one was sent. */
  token?: string
  /** Gives the caller a login token. */
  logIn(token: string): void
}

/** Gives the payload, or throws a `Refusal`. */
export type Reply = (call: Call) => unknown

/** Replies by call: `'GET /appointment_platform/user/user/detail': call => …`. */
export type Replies = Record<string, Reply>

/** The customer who is logged in; without one the call is refused. */
export function customerOf({ chain, token }: Call) {
  const customer = chain.customers.find(({ userId }) => userId === chain.sessions.get(token ?? ''))
  if (!customer) throw new Refusal('请先登录', 401)
  return customer
}
