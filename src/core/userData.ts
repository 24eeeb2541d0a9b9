import { storage } from './storage'

/** What a store keeps of the customer who is logged in. */
export interface UserData {
  userFields: readonly string[]
  userStorage: readonly string[]
}

// Most stores open with their first page, and a customer may leave before that. So each store that opens
// leaves a note here of what is theirs, for the runs to come.
const KEY = 'USER_DATA'

interface Notes {
  /** The customer whose records are in the storage. */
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
