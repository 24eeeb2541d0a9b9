/** A value with an expiry time. Outside scripts read and write the same format. */
interface StorageRecord {
  /** In milliseconds since 1970; 0 for never. */
  expireTimeStamp: number
  value: unknown
  /** "1" when `value` is JSON. */
  stringified: '0' | '1'
}

/** Values that a full or forbidden storage has refused. They last until the reload. */
const unsaved = new Map<string, string>()

/** Ignores errors of a forbidden storage. */
function quietly(run: () => void) {
  try {
    run()
  } catch {
    // there is nothing to remove
  }
}

export const storage = {
  /** Reads plain text without an expiry time, which code outside the app uses. */
  getText(key: string): string | null {
    try {
      return unsaved.get(key) ?? localStorage.getItem(key)
    } catch {
      return null
    }
  },

  setText(key: string, text: string) {
    try {
      localStorage.setItem(key, text)
      unsaved.delete(key)
    } catch {
      unsaved.set(key, text)
    }
  },

  get<T>(key: string): T | null {
    try {
      const text = storage.getText(key)
      if (!text) return null
      const record = JSON.parse(text) as StorageRecord
      if (record.expireTimeStamp !== 0 && Date.now() > record.expireTimeStamp) {
        storage.remove(key)
        return null
      }
      const value = record.stringified === '1' ? JSON.parse(record.value as string) : record.value
      return (value as T) ?? null
    } catch {
      return null
    }
  },

  set(key: string, value: unknown, timeToLive = 0) {
    if (!key) throw new Error('need name')
    const isObject = typeof value === 'object'
    const record: StorageRecord = {
      expireTimeStamp: timeToLive ? Date.now() + timeToLive : 0,
      value: isObject ? JSON.stringify(value) : value,
      stringified: isObject ? '1' : '0',
    }
    storage.setText(key, JSON.stringify(record))
  },

  remove(key: string) {
    unsaved.delete(key)
    quietly(() => localStorage.removeItem(key))
  },

  clear() {
    unsaved.clear()
    quietly(() => localStorage.clear())
  },
}

// Not in `time.ts`, or `earlyRequests.ts` would contain a part of Vue.
export const SECOND = 1000
export const MINUTE = 60 * SECOND
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR
