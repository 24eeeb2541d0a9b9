import { pick } from 'es-toolkit'
import type { PiniaPluginContext, StateTree, Store } from 'pinia'
import { ReactiveEffect } from 'vue'
import type { Slices } from './savedState'
import { sharedState, withoutUserFields } from './sharedState'
import { storage } from './storage'
import { type UserData, userData } from './userData'

declare module 'pinia' {
  // eslint-disable-next-line @typescript-eslint/no-unused-vars -- the parameters are those of the library
  export interface DefineStoreOptionsBase<S extends StateTree, Store> {
    /** Makes the store part of the saved state. */
    snapshot?: {
      /** The fields to restore at the next start. */
      restore: readonly (keyof S)[]
      /** Those of them that each tab has for itself, such as what the customer is writing. */
      drafts?: readonly (keyof S)[]
      /** Additional fields to save: for scripts outside the app, or to overwrite a secret. */
      write?: (state: S) => Record<string, unknown>
    }
    /** Fields of the logged-in customer, reset after a sign-out or a change of customer. */
    userFields?: readonly (keyof S)[]
    /** Local storage keys of the customer, removed at the same time. */
    userStorage?: readonly string[]
  }
}

/** Saved state of stores that are not in use yet. It is kept unchanged. */
let unused = sharedState.read()

interface Options extends Partial<UserData> {
  state?: () => StateTree
  snapshot?: {
    restore: readonly string[]
    drafts?: readonly string[]
    write?: (state: StateTree) => StateTree
  }
}

const stores = new Map<Store, Options>()

export function snapshotPlugin({ store, options }: PiniaPluginContext) {
  const { snapshot, userFields = [], userStorage = [] } = options as Options
  stores.set(store, options as Options)
  if (snapshot || userStorage.length) userData.declare(store.$id, { userFields, userStorage })
  if (!snapshot) return

  const slice = unused[store.$id]
  if (slice) {
    const restored = snapshot.restore.filter(field => isOfKind(store.$state[field], slice[field]))
    store.$patch(state => Object.assign(state, pick(slice, restored)))
    delete unused[store.$id]
  }
  schedule()
}

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value)
/** An initially undefined field accepts everything except null. */
const isOfKind = (initial: unknown, saved: unknown) =>
  saved !== null && saved !== undefined && (initial === undefined || kindOf(initial) === kindOf(saved))

let scheduled = false

/** Saves once for many changes: when the browser is idle, or when the app goes to the background. */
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

// Tracks all fields that it reads. Cheaper than `$subscribe`, which traverses the whole store at each change.
const writing = new ReactiveEffect(() => {
  const value: Slices = { ...unused }
  const drafts: Slices = {}
  for (const [{ $id, $state }, { snapshot }] of stores) {
    if (snapshot) value[$id] = { ...$state, ...snapshot.write?.($state) }
    if (snapshot?.drafts) drafts[$id] = pick(value[$id], snapshot.drafts)
  }
  sharedState.write(value, drafts)
})
writing.scheduler = schedule

addEventListener('pagehide', write)
document.addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && write())

/** The state of a store as any tab has last saved it. */
export function latestOf(store: string): StateTree | undefined {
  write()
  return sharedState.savedByAll()?.[store]
}

/** Resets the customer's fields in all stores, including those not in use yet. */
function resetUserFields() {
  unused = withoutUserFields(unused)
  for (const [store, { state, userFields }] of stores)
    if (state && userFields) store.$patch((now: StateTree) => Object.assign(now, pick(state(), userFields)))
  schedule()
}

/** Removes all data of the customer, including local storage. */
export function forgetUser() {
  // what is stored can already belong to the customer of another tab
  if (userData.isReplaced()) userData.release()
  else userData.storageKeys().forEach(key => storage.remove(key))
  resetUserFields()
}

/** Clears the local storage, and resets all stores, which would otherwise save their data again. */
export function forgetEverything() {
  unused = {}
  storage.clear()
  userData.setOwner(undefined)
  for (const [store, { state }] of stores) store.$patch((now: StateTree) => Object.assign(now, state?.()))
}
