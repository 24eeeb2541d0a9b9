import { HOUR, storage } from './storage'

export type Slices = Record<string, Record<string, unknown>>

/** Kept for two hours after the last change. Outside scripts read its `value`. */
const KEY = 'STATE_SNAPSHOT'

/** A hash of the code that defines the Pinia stores, set by the build. */
const SHAPE = Number(import.meta.env.VITE_STATE_SHAPE ?? 0)

export const savedState = {
  /** Empty if another version of the app has saved it, since its records could be incompatible. */
  read(): Slices {
    const saved = storage.get<{ value?: Slices; shape?: number }>(KEY)
    return (saved?.shape === SHAPE && saved.value) || {}
  },
  write: (value: Slices) => storage.set(KEY, { value, shape: SHAPE }, 2 * HOUR),
}
