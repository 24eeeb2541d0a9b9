import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { ApiError } from '@/core/apiError'
import { getCatalogueListApi } from './api'
import { useProducts } from './store'

vi.mock('./api')

test('loads the catalogue of a brand line once, and again after a failure or with `init`', async () => {
  setActivePinia(createPinia())
  const products = useProducts()
  const api = vi.mocked(getCatalogueListApi).mockResolvedValue([]).mockRejectedValueOnce(new ApiError('down'))
  const calls = async (brand: string, init = false) => {
    api.mockClear()
    await products.getCatalogueList({ brand, cityId: '1', init })
    return api.mock.calls.length
  }
  expect([await calls('blue'), await calls('blue'), await calls('blue')]).toEqual([1, 1, 0])
  expect([await calls('gold', true), await calls('blue')]).toEqual([1, 1])
})
