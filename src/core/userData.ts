import { storage } from './storage'

/** The parts of a store that belong to the logged-in customer. */
export interface UserData {
  userFields: readonly string[]
  userStorage: readonly string[]
}

// Stores are created with the first page that uses them, but the customer's data must be cleared in all of
// them. So each store saves here which of its data belong to the customer.
const KEY = 'USER_DATA'
type Declarations = Partial<Record<string, UserData>>

// not kept in memory, since all tabs share the storage
const declarations = () => storage.get<{ stores?: Declarations }>(KEY)?.stores ?? {}

/** Storage key, apart from the declarations, which several tabs write at the same time. */
const CUSTOMER = 'CUSTOMER'

interface Customer {
  /** The id of the customer whose data are stored. */
  owner?: number
  /** The id of the customer whose login token is stored. Unknown at the beginning of a login. */
  id?: number
}
const stored = () => storage.get<Customer>(CUSTOMER) ?? {}

/** The customer of this tab. Another tab can log in somebody else. */
let idHere = stored().id

function save(customer: Customer) {
  idHere = customer.id
  storage.set(CUSTOMER, customer)
}

export const userData = {
  of: (store: string) => declarations()[store],
  storageKeys: () => Object.values(declarations()).flatMap(data => data?.userStorage ?? []),
  declare(store: string, data: UserData) {
    const stores = declarations()
    if (JSON.stringify(stores[store]) !== JSON.stringify(data))
      storage.set(KEY, { stores: { ...stores, [store]: data } })
  },

  owner: () => stored().owner,
  setOwner: (owner?: number) => save({ owner, id: owner }),
  /** Call it after storing a login token whose customer is not known yet. */
  beginLogin: () => save({ owner: stored().owner }),

  /** Another tab has signed out or logged in somebody else, so the stored login is no longer that of this tab. */
  isReplaced: () => idHere !== undefined && stored().id !== idHere,
  /** No customer is known: another tab has signed out, or is still logging in. */
  isUndecided: () => stored().id === undefined,
  /** Ends this tab's login, and keeps what is stored. */
  release: () => void (idHere = undefined),
}
