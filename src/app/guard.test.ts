import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import type { Destination } from '@/core/navigation/table'
import { setToken } from '@/core/session'
import { useCity } from '@/studio/city/store'
import { guard } from './guard'
import type { AppRoute } from './pages'

vi.mock('@/core/settings', async original => ({
  settings: {
    ...(await original<typeof import('@/core/settings')>()).settings,
    ownHosts: ['m.example', 'studio.example', 'crm.example'],
    mobileSite: 'https://m.example/',
    studioSite: 'https://studio.example/',
  },
}))

test.each([
  ['https://studio.example/', '?cityId=330100000&x_stream_id=t'],
  ['https://m.example/', '?cityId=330100000&x_stream_id=t'],
  ['https://crm.example/', '?x_stream_id=t'],
])('a link in the app to %s gets "%s"', async (url, added) => {
  setActivePinia(createPinia())
  useCity().userCity = { code: '330100000', name: '杭州' }
  setToken('t')
  const $location = { href: '' }
  vi.stubGlobal('$location', $location)
  const leave = await guard({
    route: { name: 'webview' },
    params: { url },
  } as unknown as Destination<AppRoute>)
  ;(leave as () => void)()
  await vi.waitFor(() => expect($location.href).toBe(url + added))
})
