import type { Customer } from '../data/customers'
import type { Call } from '../reply'

/** The customer, or undefined without a login. For calls that need no login. */
export const visitorOf = ({ chain, token = '' }: Call): Customer | undefined =>
  chain.customers.find(({ userId }) => userId === chain.sessions.get(token))
