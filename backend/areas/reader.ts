import type { Customer } from '../data/customers'
import type { Call } from '../reply'

/** The customer who is logged in, if anybody is: some calls answer visitors as well. */
export const readerOf = ({ chain, token = '' }: Call): Customer | undefined =>
  chain.customers.find(({ userId }) => userId === chain.sessions.get(token))
