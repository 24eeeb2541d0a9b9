import type { Customer } from '../data/customers'
import type { Call } from '../reply'

/** The logged-in customer, for calls that also answer visitors. */
export const readerOf = ({ chain, token = '' }: Call): Customer | undefined =>
  chain.customers.find(({ userId }) => userId === chain.sessions.get(token))
