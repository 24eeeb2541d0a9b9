import { createPinia } from 'pinia'
import { expect, it } from 'vitest'
import { useGiftCards } from './store'

it('remembers the gifts that two tabs have shared, until each is confirmed', () => {
  const openTab = () => useGiftCards(createPinia())
  const [first, second] = [openTab(), openTab()]
  const give = { code: 'G1', greeting: { title: '生日快乐', words: '' } }
  first.saveSharedGive(1, give)
  second.saveSharedGive(2, give)
  expect(openTab().sharedGives).toEqual({ 1: give, 2: give })
})
