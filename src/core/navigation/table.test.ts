import { expect, it } from 'vitest'
import { addressOf, findPage, type RouteName, setPageTable } from './table'

const route = (name: string, alias: string) => ({
  page: `/pages/${name}`,
  title: name,
  screen: async () => ({ default: {} }),
  routes: [{ name, alias }],
})
setPageTable([
  route('home', '/'),
  route('giftCard', '/giftCard'),
  route('receive', '/giftCard/receive/:rid'),
  route('received', '/giftCard/receive/success/index'),
  route('product', '/product/:brand/:id/:pick?/:store?'),
  route('theme', '/theme'),
])

it.each([
  ['/', 'home', {}],
  ['/pages/home', 'home', {}],
  ['/giftCard/', 'giftCard', {}],
  ['/giftCard/receive/success/index', 'received', {}],
  ['/giftCard/receive/abc', 'receive', { rid: 'abc' }],
  ['/giftCard/receive/a%2Fb', 'receive', { rid: 'a/b' }],
  ['/giftCard/receive/%', 'receive', { rid: '%' }],
  ['/giftCard/receive', 'receive', {}],
  ['/product/blue/12//34', 'product', { brand: 'blue', id: '12', store: '34' }],
  ['/product/blue/12/true/34/more', 'product', { brand: 'blue', id: '12', pick: true, store: '34' }],
  ['/theme!a=1._~b=2', 'theme', {}],
  ['/giftCard/elsewhere', undefined, undefined],
])('%s opens %s', (path, name, params) => {
  const found = findPage(path)
  expect(found?.route?.name).toBe(name)
  expect(found?.params).toEqual(params)
})

it.each([
  ['product', { brand: 'blue', id: 12 }, '/product/blue/12'],
  ['product', { brand: 'blue', id: 12, store: 34 }, '/product/blue/12//34'],
  ['nobody', { id: 1 }, '/'],
  ['receive', { rid: 'a/b?c' }, '/giftCard/receive/a%2Fb%3Fc'],
  ['home', { url: 'https://x/?a=1&b=2', gone: undefined }, '/?url=https%3A%2F%2Fx%2F%3Fa%3D1%26b%3D2'],
])('the address of %s with %j is %s', (name, params, address) => {
  expect(addressOf(name as RouteName, params)).toBe(address)
})
