import { beforeEach, expect, it, vi } from 'vitest'
import { storage } from './storage'

beforeEach(() => {
  const entries = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => entries.get(key) ?? null,
    setItem: (key: string, text: string) => entries.set(key, text),
    removeItem: (key: string) => entries.delete(key),
  })
})

it.each([['abc'], [5], [true], [{ a: 1 }], [[1, 2]], [null]])('returns %j as it was saved', value => {
  storage.set('key', value)
  expect(storage.get('key')).toEqual(value)
})

it('uses the format that scripts outside the app expect', () => {
  storage.set('key', { a: 1 })
  expect(localStorage.getItem('key')).toBe('{"expireTimeStamp":0,"value":"{\\"a\\":1}","stringified":"1"}')
})

it('removes a value after its expiry time', () => {
  vi.useFakeTimers()
  storage.set('key', 'abc', 1000)
  vi.advanceTimersByTime(1000)
  expect(storage.get('key')).toBe('abc')
  vi.advanceTimersByTime(1)
  expect(storage.get('key')).toBeNull()
  expect(localStorage.getItem('key')).toBeNull()
  vi.useRealTimers()
})

it('ignores plain text and does not remove it', () => {
  localStorage.setItem('key', 'plain text')
  expect(storage.get('key')).toBeNull()
  expect(localStorage.getItem('key')).toBe('plain text')
})

it('keeps values in memory when the storage is full or forbidden', () => {
  const refuse = () => {
    throw new Error('SecurityError')
  }
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, removeItem: refuse })
  storage.set('token', 'abc')
  expect(storage.get('token')).toBe('abc')
  storage.remove('token')
  expect(storage.get('token')).toBeNull()
  storage.setText('answer', 'true')
  expect(storage.getText('answer')).toBe('true')
})
