import { storage } from './storage'

/** The parts of a store that belong to the logged-in customer. */
export interface UserData {
  userFields: readonly string[]
  userStorage: readonly string[]
}

// Stores are created with the first page that uses them, but the customer's data must be cleared in all of
// them. So each store saves here which of its data belong to the customer.
const KEY = 'USER_DATA'

interface Declarations {
  /** The id of the customer whose data are stored. */
  owner?: number
  stores: Partial<Record<string, UserData>>
}

const declarations: Declarations = { stores: {}, ...storage.get<Declarations>(KEY) }

export const userData = {
  of: (store: string) => declarations.stores[store],
  storageKeys: () => Object.values(declarations.stores).flatMap(data => data?.userStorage ?? []),
  owner: () => declarations.owner,

  declare(store: string, data: UserData) {
    if (JSON.stringify(declarations.stores[store]) === JSON.stringify(data)) return
    declarations.stores[store] = data
    storage.set(KEY, declarations)
  },
  setOwner(owner: number | undefined) {
    declarations.owner = owner
    storage.set(KEY, declarations)
  },
}
