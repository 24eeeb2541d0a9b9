import { HOUR, storage } from './storage'

export type Slices = Record<string, Record<string, unknown>>

interface SavedState {
  value: Slices
  /** The version of the app, see `SHAPE`. */
  shape: number
  /** The id of the customer whose data it contains. */
  owner?: number
}

/** Kept for two hours after the last change. Outside scripts read its `value`. */
const KEY = 'STATE_SNAPSHOT'

/** A hash of the code that defines the Pinia stores, set by the build. */
export const SHAPE = Number(import.meta.env.VITE_STATE_SHAPE ?? 0)

export const savedState = {
  /** Undefined if another version of the app has saved it, since its records could be incompatible. */
  read() {
    const saved = storage.get<SavedState>(KEY)
    return saved?.shape === SHAPE && saved.value ? saved : undefined
  },
  write: (value: Slices, owner?: number) => storage.set(KEY, { value, shape: SHAPE, owner }, 2 * HOUR),
}
