import { expect, test, vi } from 'vitest'
import { setPageTable } from '@/core/navigation/table'
import { goH5 } from './goH5'
import { openOutside } from './links'

vi.mock('./links')

const routes = [
  { name: 'clothesPreview', alias: '/clothes/preview/:onum/:index/:pageFrom?/:prodId?' },
  { name: 'birthGift', alias: '/birthGift/:type?/:orderId?' },
]
setPageTable([{ page: '/page', title: '', screen: async () => ({ default: {} }), routes }])

test.each([
  ['clothesPreview', { onum: 123, index: 2 }, '/#/clothes/preview/123/2/0'],
  ['birthGift', {}, '/#/birthGift/birth'],
  ['birthGift', { type: 'a/b', other: 1 }, '/#/birthGift/a%2Fb'],
  ['unknown', {}, undefined],
])('%s with %j is %s on the web site', (name, params, address) => {
  vi.mocked(openOutside).mockClear()
  goH5(name, params)
  expect(vi.mocked(openOutside).mock.lastCall?.[0]).toBe(address)
})
