import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { showPage } from '@/core/navigation/stack'
import { notices } from '@/core/notices'
import { saveUser } from './saveUser'

const open = (title: string) =>
  showPage(
    { row: { page: title, title, screen: async () => ({ default: {} }) }, params: {}, address: title },
    0,
  )

it.each([
  ['its own page', true],
  ['another page', false],
])('tells on %s that a change has failed: %s', async (place, told) => {
  setActivePinia(createPinia())
  notices.toast = null
  vi.stubGlobal('fetch', async (url: string) => {
    if (url.includes('edit_info')) {
      if (place === 'another page') open('payment')
      throw new TypeError('offline')
    }
    return Response.json({ success: true, msg: { id: 1, name: '林小满' } })
  })
  open('data')
  expect(await saveUser({ name: '小满' })).toBe(false)
  expect(!!notices.toast).toBe(told)
})
