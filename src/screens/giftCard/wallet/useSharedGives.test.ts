import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { overlayText } from '@/core/notices'
import { takeTurn } from '@/core/turns'
import { useGiftCards } from '@/studio/giftCard/store'
import { useSharedGives } from './useSharedGives'

it('remembers an unconfirmed gift while the wallet is loaded once more', async () => {
  setActivePinia(createPinia())
  const giftCards = useGiftCards()
  giftCards.saveSharedGive(1, { code: 'G1', greeting: { title: '生日快乐', words: '' } })
  giftCards.allCardList = []
  await useSharedGives()(() => true)
  expect(giftCards.sharedGives[1]).toBeDefined()
})

it('leaves the wallet usable while another page is still confirming a gift', async () => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  const giftCards = useGiftCards()
  giftCards.saveSharedGive(1, { code: 'G1', greeting: { title: '生日快乐', words: '' } })
  giftCards.allCardList = [{ id: 1, status: 'buy' }] as typeof giftCards.allCardList
  await takeTurn('giftCards', 60_000)
  void useSharedGives()(() => true)
  await vi.advanceTimersByTimeAsync(1000)
  expect(overlayText()).toBeUndefined()
})
