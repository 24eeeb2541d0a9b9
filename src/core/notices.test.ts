import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { showPage } from './navigation/stack'
import { toastThen } from './notices'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const open = (name: string, depth: number) =>
  showPage({ row: { page: `/${name}`, title: name }, params: {}, address: `/${name}` }, depth)

it('goes on after a toast, but not for a customer who has gone back already', () => {
  const goBack = vi.fn()
  open('login', 0)
  open('forgotten', 1)
  toastThen('设置成功', goBack)
  vi.advanceTimersByTime(2000)
  expect(goBack).toHaveBeenCalledOnce()

  toastThen('设置成功', goBack)
  open('login', 0)
  vi.advanceTimersByTime(2000)
  expect(goBack).toHaveBeenCalledOnce()
})
