import type { PiniaPluginContext, StateTree, Store } from 'pinia'
import { ReactiveEffect } from 'vue'
import { savedState, type Slices } from './savedState'
import { storage } from './storage'
import { type UserData, userData } from './userData'

declare module 'pinia' {
  // eslint-disable-next-line @typescript-eslint/no-unused-vars -- the parameters are those of the library
  export interface DefineStoreOptionsBase<S extends StateTree, Store> {
    /** The store is part of the snapshot. */
    snapshot?: {
      /** The next start restores these fields; the others start anew. */
      restore: readonly (keyof S)[]
      /** Written in place of the state's own fields, to leave out a secret, or beside them, for outside readers. */
      write?: (state: S) => Record<string, unknown>
    }
    /** Fields that belong to the customer who is logged in, and go when they go. */
    userFields?: readonly (keyof S)[]
    /** Keys of the local storage that go when they sign out, or when another customer logs in. */
    userStorage?: readonly string[]
  }
}

/** Slices of stores that this run has not opened yet. They are written back unread. */
let unread = savedState.read()

interface Options extends Partial<UserData> {
  state?: () => StateTree
  snapshot?: { restore: readonly string[]; write?: (state: StateTree) => StateTree }
}

const members = new Map<Store, Options>()

export function snapshotPlugin({ store, options }: PiniaPluginContext) {
  const { snapshot, userFields = [], userStorage = [] } = options as Options
  members.set(store, options as Options)
  if (snapshot || userStorage.length) userData.declare(store.$id, { userFields, userStorage })
  if (!snapshot) return

  const slice = unread[store.$id]
  if (slice) {
    const restored = snapshot.restore.filter(field => isOfKind(store.$state[field], slice[field]))
    store.$patch(state => Object.assign(state, pick(slice, restored)))
    delete unread[store.$id]
  }
  schedule()
}

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value)
/** A field that starts as undefined takes anything but null. */
const isOfKind = (initial: unknown, saved: unknown) =>
  saved !== null && saved !== undefined && (initial === undefined || kindOf(initial) === kindOf(saved))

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
  writing.run()
}

// Writing reads every field, and so learns what to watch. `$subscribe` would walk the whole store at each change.
const writing = new ReactiveEffect(() => {
  const value: Slices = { ...unread }
  for (const [{ $id, $state }, { snapshot }] of members)
    if (snapshot) value[$id] = { ...$state, ...snapshot.write?.($state) }
  savedState.write(value)
})
writing.scheduler = schedule

addEventListener('pagehide', write)
document.addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && write())

/** Clears the fields that belong to the customer, in every store, opened or not. */
function resetUserFields() {
  for (const [id, slice] of Object.entries(unread)) {
    const declared = userData.of(id)
    // of a slice without a note nobody can tell whose data it holds
    if (!declared) delete unread[id]
    else for (const field of declared.userFields) delete slice[field]
  }
  for (const [store, { state, userFields }] of members)
    if (state && userFields) store.$patch((now: StateTree) => Object.assign(now, pick(state(), userFields)))
  schedule()
}

/** Clears all that belongs to the customer, their stored records included. */
export function forgetUser() {
  userData.storageKeys().forEach(key => storage.remove(key))
  userData.belongTo(undefined)
  resetUserFields()
}

/** Empties the local storage, and the stores with it: their next change would write the old data back. */
export function forgetEverything() {
  unread = {}
  storage.clear()
  userData.belongTo(undefined)
  for (const [store, { state }] of members) store.$patch((now: StateTree) => Object.assign(now, state?.()))
}
