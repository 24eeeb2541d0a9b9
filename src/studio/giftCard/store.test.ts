import { createPinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { isRefusal } from '@/core/apiError'
import { fetchGiftCardOrder } from './api'
import { useGiftCards } from './store'

it('remembers the gifts that two tabs have shared, until each is confirmed', () => {
  const openTab = () => useGiftCards(createPinia())
  const [first, second] = [openTab(), openTab()]
  const give = { code: 'G1', greeting: { title: '生日快乐', words: '' } }
  first.saveSharedGive(1, give)
  second.saveSharedGive(2, give)
  expect(openTab().sharedGives).toEqual({ 1: give, 2: give })
})

it('takes an order without a list of cards for unpaid', async () => {
  let msg: [] | null = null
  vi.stubGlobal('fetch', async () => Response.json({ success: true, msg }))
  expect(await fetchGiftCardOrder('GC1').catch(isRefusal)).toBe(true)
  msg = []
  expect(await fetchGiftCardOrder('GC1')).toEqual([])
})
