/** Like `storage`, but each tab has its own, which lasts until the tab is closed. */
export const tabStorage = {
  get<T>(key: string): T | null {
    try {
      return JSON.parse(sessionStorage.getItem(key) ?? 'null') as T | null
    } catch {
      return null
    }
  },
  /** Undefined removes the value. */
  set(key: string, value: unknown) {
    try {
      if (value === undefined) sessionStorage.removeItem(key)
      else sessionStorage.setItem(key, JSON.stringify(value))
    } catch {
      // a full or forbidden storage
    }
  },
}
