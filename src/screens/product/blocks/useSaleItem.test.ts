import { createPinia, setActivePinia } from 'pinia'
import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiError } from '@/core/apiError'
import { refreshData } from '@/core/navigation/refreshData'
import { useCity } from '@/studio/city/store'
import { useSaleItem } from './useSaleItem'

type Answer = { resolve: (item: string) => void; reject: (failure: Error) => void }

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
  useCity().userCity = { code: '1', name: '杭州' }
})

/** Opens a product with replies that the test controls, by city. */
async function open() {
  const answers: Record<string, Answer> = {}
  const load = (cityId: string) =>
    new Promise<string>((resolve, reject) => (answers[cityId] = { resolve, reject }))
  const validCities = async () => []
  const sale = effectScope().run(() => useSaleItem({ brand: 'blue', load, validCities }))!
  await vi.waitFor(() => expect(answers).toHaveProperty('1'))
  return { sale, answers }
}

it('shows the product for the latest city, even when an earlier reply comes later', async () => {
  const { sale, answers } = await open()
  useCity().userCity = { code: '2', name: '上海' }
  void refreshData.trigger()
  answers[2].resolve('上海的价格')
  await vi.waitFor(() => expect(sale.state.value).toBe('ok'))
  answers[1].reject(new ApiError('', 'S044SPU102'))
  await new Promise(resolve => setTimeout(resolve))
  expect([sale.state.value, sale.item.value]).toEqual(['ok', '上海的价格'])
})

it('replaces the reason when the next load is refused for another one', async () => {
  const { sale, answers } = await open()
  answers[1].reject(new ApiError('', 'S044PCK003'))
  await vi.waitFor(() => expect(sale.state.value).toBe('noStore'))
  void refreshData.trigger()
  expect(sale.state.value).toBe('loading')
  answers[1].reject(new ApiError('', 'S044PCK002'))
  await vi.waitFor(() => expect(sale.state.value).toBe('noCity'))
})

it('keeps the product after a failed reload, but not for another city', async () => {
  const { sale, answers } = await open()
  answers[1].resolve('杭州的价格')
  await vi.waitFor(() => expect(sale.state.value).toBe('ok'))
  const reloading = sale.reload()
  answers[1].reject(new ApiError())
  await reloading
  expect([sale.state.value, sale.item.value]).toEqual(['ok', '杭州的价格'])

  useCity().userCity = { code: '2', name: '上海' }
  void refreshData.trigger()
  answers[2].reject(new ApiError())
  await vi.waitFor(() => expect(sale.state.value).toBe('failed'))
})
