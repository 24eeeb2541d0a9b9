/** A value in local storage with a time to live; an outside script reads and writes the same records. */
interface StorageRecord {
  /** Epoch milliseconds, 0 for never. */
  expireTimeStamp: number
  value: unknown
  /** "1" when the value is JSON text of an object. */
  stringified: '0' | '1'
}

/** What a full or forbidden storage refused: it lasts for this run. */
const unsaved = new Map<string, string>()

/** Where the storage is forbidden, there is nothing to remove. */
function quietly(run: () => void) {
  try {
    run()
  } catch {
    // nothing was saved there
  }
}

export const storage = {
  /** A plain text, which is no record: code outside the app reads it as it is. */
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

export const SECOND = 1000
export const MINUTE = 60 * SECOND
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR
