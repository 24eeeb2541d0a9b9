import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { refreshPrices } from './refreshPrices'
import { useReservation } from './store'

it('keeps the prices of a booking that was begun meanwhile', async () => {
  setActivePinia(createPinia())
  const reservation = useReservation()
  const booking = { storeType: 'blue', cityId: '1', products: [{ productId: 7 }] }
  reservation.$patch({ reserveOrderList: [booking], priceAdjustMap: { 7: {} } } as object)
  vi.stubGlobal('fetch', async () => {
    reservation.priceAdjustMap = { 8: {} }
    return Response.json({ success: true, msg: [] })
  })
  await refreshPrices()
  expect(reservation.priceAdjustMap).toEqual({ 8: {} })
})
