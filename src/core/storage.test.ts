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

it.each([['abc'], [5], [true], [{ a: 1 }], [[1, 2]], [null]])('reads %j back as it was', value => {
  storage.set('key', value)
  expect(storage.get('key')).toEqual(value)
})

it('keeps the record format that scripts outside the app share', () => {
  storage.set('key', { a: 1 })
  expect(localStorage.getItem('key')).toBe('{"expireTimeStamp":0,"value":"{\\"a\\":1}","stringified":"1"}')
})

it('drops a value once its time has passed, not before', () => {
  vi.useFakeTimers()
  storage.set('key', 'abc', 1000)
  vi.advanceTimersByTime(1000)
  expect(storage.get('key')).toBe('abc')
  vi.advanceTimersByTime(1)
  expect(storage.get('key')).toBeNull()
  expect(localStorage.getItem('key')).toBeNull()
  vi.useRealTimers()
})

it('reads what is no record as nothing and leaves it there', () => {
  localStorage.setItem('key', 'plain text')
  expect(storage.get('key')).toBeNull()
  expect(localStorage.getItem('key')).toBe('plain text')
})

it('keeps what a full or forbidden storage refuses for the rest of the run', () => {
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
