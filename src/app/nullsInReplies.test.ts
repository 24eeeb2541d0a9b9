import { afterEach, expect, it, vi } from 'vitest'
import { getBrandShopCartDataByCityId } from '@/studio/cart/api'
import { fetchAllCityByTypeApi } from '@/studio/city/api'
import { getContentDetail } from '@/studio/community/api'
import { getPreferentialCardList } from '@/studio/coupon/api'
import { fetchUserInfo, getProfessionsApi } from '@/studio/user/api'

afterEach(() => void vi.unstubAllGlobals())

const stopUsage = '2030-01-31 23:59:59'
const template = { name: '立减券', type: 'decrease_coupon', extend: null, limit: { product: null } }

it.each<[string, unknown, () => Promise<unknown>, object[]]>([
  [
    'the cities',
    [{ cityId: 1, name: '苏州市', pinyin: null }, null, { cityId: 2, name: null }],
    () => fetchAllCityByTypeApi(['blue']),
    [{ name: '苏州' }],
  ],
  [
    'the wallet',
    {
      data: [
        { couponId: 7, productCardId: null, startUsage: null, stopUsage, template },
        { couponId: 8, stopUsage: null, template },
      ],
    },
    () =>
      getPreferentialCardList({ page: 1, pageSize: 10, statusType: 'available' }).then(({ list }) => list),
    [{ id: '7', type: 'decrease_coupon' }],
  ],
  [
    'the cart',
    {
      data: [
        { shopCartId: 4, skus: null },
        { shopCartId: 5, skus: [{ salePrice: '299', services: null, reservation: null }] },
      ],
    },
    () => getBrandShopCartDataByCityId({ brand: 'blue', cityId: '1' }),
    [{ shopCartId: 5, salePrice: 299 }],
  ],
  [
    'the customer',
    { userId: 9, phone: '13800000009', tags: null, preferentialInfo: null, memberInfo: null },
    () => fetchUserInfo().then(user => [user]),
    [{ base: { id: 9, couponNum: 0 }, member: {} }],
  ],
  [
    'a post',
    { contentId: 6, commentTitle: '夏天', createdAt: null, userInfo: null, photos: null },
    () => getContentDetail(6).then(post => [post]),
    [{ comment: { commentTitle: '夏天' }, userInfo: { createdAt: '' } }],
  ],
  [
    'the professions',
    [{ professionId: 3, name: '教育', items: null }],
    getProfessionsApi,
    [{ name: '教育', items: [] }],
  ],
])('accepts nulls in the reply for %s', async (_, msg, call, kept) => {
  vi.stubGlobal('fetch', async () => Response.json({ success: true, msg }))
  expect(await call()).toMatchObject(kept)
})
