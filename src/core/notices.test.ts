import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Outdated } from './apiError'
import { unlessLeft } from './navigation/presence'
import { showPage } from './navigation/stack'
import { confirm, notices, overlayText, toastThen, withLoading } from './notices'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const open = (name: string, depth: number) =>
  showPage(
    {
      row: { page: `/${name}`, title: name, screen: async () => ({ default: {} }) },
      params: {},
      address: `/${name}`,
    },
    depth,
  )

it('continues after a toast, unless the customer has left the page', () => {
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

it('closes a dialog when its page is closed', async () => {
  open('orders', 0)
  open('order', 1)
  const answer = confirm({ content: '取消订单？' })
  open('orders', 0)
  expect(notices.dialogs).toEqual([])
  expect(await answer).toBeUndefined()
})

it('hides the overlay and stops the work when the customer goes back', async () => {
  open('orders', 0)
  open('order', 1)
  const saving = unlessLeft(withLoading('保存中', async () => 'saved'))
  expect(overlayText()).toBe('保存中')
  open('orders', 0)
  expect(overlayText()).toBeUndefined()
  await expect(saving).rejects.toBeInstanceOf(Outdated)
})
