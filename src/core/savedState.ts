import { HOUR, storage } from './storage'

export type Slices = Record<string, Record<string, unknown>>

/** The state that outlives a restart, for two hours after its last change. Outside scripts read its `value`. */
const KEY = 'STATE_SNAPSHOT'

/** Set by the build, from the code that decides what the stores hold. */
const SHAPE = Number(import.meta.env.VITE_STATE_SHAPE ?? 0)

export const savedState = {
  /** Empty when another version of the app saved it: its records could break the pages of this one. */
  read(): Slices {
    const saved = storage.get<{ value?: Slices; shape?: number }>(KEY)
    return (saved?.shape === SHAPE && saved.value) || {}
  },
  write: (value: Slices) => storage.set(KEY, { value, shape: SHAPE }, 2 * HOUR),
}
