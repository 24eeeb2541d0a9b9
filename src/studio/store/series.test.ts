import { expect, it } from 'vitest'
import { atStore } from './series'

const place = { storeId: 101, cityCode: 330100000, isFamily: false }
const family = { ...place, isFamily: true }
const inQuery = (text: string) => `https://studio.example/?name=family&query=${encodeURIComponent(text)}`

it.each([
  ['a product page', '/#/prodDetail/blue/1/2', place, '/#/prodDetail/blue/1/2/101'],
  [
    'a product page with a query',
    '/?a=1#/prodDetail/blue/1/2?b=2',
    place,
    '/?a=1#/prodDetail/blue/1/2/101?b=2',
  ],
  ['a family page', inQuery('id=1'), family, inQuery('id=1&storeId=101&cityId=330100000')],
  ['a family page, store unknown', inQuery('id=1'), { storeId: 0, isFamily: true }, inQuery('id=1')],
  ['a family page without a query', '/#/prodDetail/family/1/2', family, '/#/prodDetail/family/1/2/101'],
  [
    'a broken escape',
    'https://studio.example/?query=%E4%',
    { storeId: 7, isFamily: true },
    inQuery('%E4%&storeId=7').replace('name=family&', ''),
  ],
])('adds the store to the link: %s', (_, content, where, expected) => {
  expect(atStore({ type: 'jump_h5', content }, where)?.content).toBe(expected)
})

it('does not change other actions', () => {
  const notice = { type: 'popup_toast_content', content: '敬请期待' } as const
  expect(atStore(notice, place)).toBe(notice)
  expect(atStore(undefined, place)).toBeUndefined()
})
