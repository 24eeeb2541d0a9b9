import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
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
