import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { storage } from '@/core/storage'
import { useProducts } from './store'

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
})

const words = () => useProducts().productSearchHistoryList.map(({ content }) => content)

it("stores a visitor's last ten search terms on the phone, each once", async () => {
  const products = useProducts()
  for (const word of ['全家福', '证件照', ...'abcdefghi', '证件照']) await products.addSearchWord(word)
  expect(words()).toEqual(['证件照', ...'ihgfedcba'])
  await products.getSearchHistory()
  expect(words()[0]).toBe('证件照')
  expect(storage.get('prodSearchHistoryItem')).toHaveLength(10)
})
