import type { PiniaPluginContext, StateTree, Store } from 'pinia'
import { HOUR, storage } from './storage'

declare module 'pinia' {
  // eslint-disable-next-line @typescript-eslint/no-unused-vars -- the parameters are those of the library
  export interface DefineStoreOptionsBase<S extends StateTree, Store> {
    /** The store is part of the snapshot. Of its fields the next start restores these; the others start anew. */
    snapshot?: { restore: readonly (keyof S)[] }
    /** Fields that belong to the customer who is logged in, and go when they go. */
    userFields?: readonly (keyof S)[]
    /** Keys of the local storage that go with them. */
    userStorage?: readonly string[]
  }
}

/** The state that outlives a restart, for two hours after its last change. Outside scripts know its form. */
const KEY = 'STATE_SNAPSHOT'
type Slices = Record<string, StateTree>

/** Slices of stores that this run has not opened yet. They are written back unread. */
let unread: Slices = storage.get<{ value?: Slices }>(KEY)?.value ?? {}

interface Member {
  store: Store
  isSaved: boolean
  initial: () => StateTree
  userFields: readonly string[]
  userStorage: readonly string[]
}
const members = new Set<Member>()

interface Options {
  state?: () => StateTree
  snapshot?: { restore: readonly string[] }
  userFields?: readonly string[]
  userStorage?: readonly string[]
}

export function snapshotPlugin({ store, options }: PiniaPluginContext) {
  const { state: initial = () => ({}), snapshot, userFields = [], userStorage = [] } = options as Options
  members.add({ store, isSaved: !!snapshot, initial, userFields, userStorage })
  if (!snapshot) return

  const slice = unread[store.$id]
  if (slice) {
    const restored = snapshot.restore.filter(field => slice[field] !== undefined)
    store.$patch(state => Object.assign(state, pick(slice, restored)))
    delete unread[store.$id]
  }
  store.$subscribe(schedule, { detached: true })
}

const pick = (record: StateTree, fields: readonly string[]) =>
  Object.fromEntries(fields.map(field => [field, record[field]]))

let scheduled = false

/** Many changes make one write, when the app has a moment; at the latest when the customer turns away. */
function schedule() {
  if (scheduled) return
  scheduled = true
  const whenIdle = window.requestIdleCallback ?? setTimeout
  whenIdle(write)
}

function write() {
  if (!scheduled) return
  scheduled = false
  const value: Slices = { ...unread }
  for (const { store, isSaved } of members) if (isSaved) value[store.$id] = store.$state
  storage.set(KEY, { value }, 2 * HOUR)
}

addEventListener('pagehide', write)
document.addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && write())

/** Clears what belongs to the customer who leaves, in every store. */
export function resetUserFields() {
  // nobody can tell yet whose data these are
  unread = {}
  for (const { store, initial, userFields, userStorage } of members) {
    userStorage.forEach(storage.remove)
    if (userFields.length)
      store.$patch((state: StateTree) => Object.assign(state, pick(initial(), userFields)))
  }
  schedule()
}

/** Empties the local storage, and the stores with it: their next change would write the old data back. */
export function forgetEverything() {
  unread = {}
  for (const { store, initial } of members)
    store.$patch((state: StateTree) => Object.assign(state, initial()))
  storage.clear()
}
