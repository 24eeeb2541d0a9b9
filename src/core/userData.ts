import { storage } from './storage'

/** The parts of a store that belong to the logged-in customer. */
export interface UserData {
  userFields: readonly string[]
  userStorage: readonly string[]
}

// Stores are created with their first page. To clear the customer's data in stores that are not in use yet,
// each store saves here which data are the customer's.
const KEY = 'USER_DATA'

interface Notes {
  /** The id of the customer whose data are stored. */
  owner?: number
  stores: Partial<Record<string, UserData>>
}

const notes: Notes = { stores: {}, ...storage.get<Notes>(KEY) }

export const userData = {
  of: (store: string) => notes.stores[store],
  storageKeys: () => Object.values(notes.stores).flatMap(data => data?.userStorage ?? []),
  owner: () => notes.owner,

  declare(store: string, data: UserData) {
    if (JSON.stringify(notes.stores[store]) === JSON.stringify(data)) return
    notes.stores[store] = data
    storage.set(KEY, notes)
  },
  belongTo(owner: number | undefined) {
    notes.owner = owner
    storage.set(KEY, notes)
  },
}
