import { expect, test, vi } from 'vitest'
import { setPageTable } from '@/core/navigation/table'
import { goH5 } from '@/studio/links/goH5'
import { openOutside } from '@/studio/links/links'
import { pages } from './pages'

vi.mock('@/studio/links/links')
setPageTable(pages)

test.each([
  ['clothesPreview', { onum: 123, activeIndex: 2 }, '/#/clothes/preview/123/2/0'],
  ['birthGift', {}, '/#/birthGift/birth'],
  ['birthGift', { type: 'a/b', other: 1 }, '/#/birthGift/a%2Fb'],
  ['unknown', {}, undefined],
])('%s with %j is %s on the web site', (name, params, address) => {
  vi.mocked(openOutside).mockClear()
  goH5(name, params)
  expect(vi.mocked(openOutside).mock.lastCall?.[0]).toBe(address)
})
