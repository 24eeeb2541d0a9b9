import { storage } from './storage'

/** The parts of a store that belong to the logged-in customer. */
export interface UserData {
  userFields: readonly string[]
  userStorage: readonly string[]
}

// Stores are created with the first page that uses them, but the customer's data must be cleared in all of
// them. So each store saves here which of its data belong to the customer.
export const USER_DATA = 'USER_DATA'

interface Declarations {
  /** The id of the customer whose data are stored. */
  owner?: number
  /** The id of the customer whose login token is stored. Unknown at the beginning of a login. */
  customer?: number
  stores: Partial<Record<string, UserData>>
}

// not kept in memory, since all tabs share it
const read = (): Declarations => ({ stores: {}, ...storage.get<Declarations>(USER_DATA) })

/** The customer of this tab. Another tab can log in somebody else. */
let customerHere = read().customer

export const userData = {
  of: (store: string) => read().stores[store],
  storageKeys: () => Object.values(read().stores).flatMap(data => data?.userStorage ?? []),
  owner: () => read().owner,

  declare(store: string, data: UserData) {
    const declarations = read()
    if (JSON.stringify(declarations.stores[store]) === JSON.stringify(data)) return
    declarations.stores[store] = data
    storage.set(USER_DATA, declarations)
  },
  setOwner(owner: number | undefined) {
    customerHere = owner
    storage.set(USER_DATA, { ...read(), owner, customer: owner })
  },
  /** Call it after storing a login token whose customer is not known yet. */
  beginLogin() {
    customerHere = undefined
    storage.set(USER_DATA, { ...read(), customer: undefined })
  },

  /** Another tab has signed out or logged in somebody else, so the stored login is no longer that of this tab. */
  isReplaced: () => customerHere !== undefined && read().customer !== customerHere,
  /** Whether the stored login is that of another tab which does not know its customer yet. */
  isUndecided: () => userData.isReplaced() && read().customer === undefined,
  /** Ends this tab's login, and keeps what is stored. */
  release: () => void (customerHere = undefined),
}
