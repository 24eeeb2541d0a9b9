import { describe, expect, it, vi } from 'vitest'
import { isOwnHost, mayOpen, openAddress, withQuery } from './address'
import { linkedAddress } from './decode'
import { notices } from './notices'

vi.mock('./settings', () => ({ settings: { ownHosts: ['m.qinghe.example', 'localhost'] } }))

it.each([
  ['https://m.qinghe.example/a', true],
  ['https://M.QINGHE.example/a', true],
  ['http://m.qinghe.example/a', false],
  ['http://localhost:8787/a', true],
  ['https://m.qinghe.example.evil.example/', false],
  ['https://m.qinghe.example@evil.example/', false],
  ['https://evil.example/?m.qinghe.example', false],
  ['javascript://m.qinghe.example/%0aalert(1)', false],
])('%s is an own host: %s', (address, own) => {
  expect(isOwnHost(address)).toBe(own)
})

it.each([
  ['https://anything.example/', true],
  ['#/storeList', true],
  ['alipays://platformapi/startapp', true],
  ['tel:400', true],
  ['javascript:alert(1)', false],
  [' java\nscript:alert(1)', false],
  ['data:text/html,x', false],
  ['intent://x', false],
  ['http://[broken', false],
])('%s can be opened: %s', (address, allowed) => {
  expect(mayOpen(address)).toBe(allowed)
})

it('opens another site only with a network', () => {
  const outside = { href: '' }
  const offline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  vi.stubGlobal('$location', outside)
  openAddress('https://anything.example/')
  expect([outside.href, notices.toast?.text]).toEqual(['', '网络开小差了'])
  openAddress('tel:400')
  expect(outside.href).toBe('tel:400')
  offline.mockReturnValue(true)
  openAddress('https://anything.example/')
  expect(outside.href).toBe('https://anything.example/')
  vi.unstubAllGlobals()
  offline.mockRestore()
})

describe('withQuery', () => {
  it.each([
    ['/a/b', '/a/b?token=t'],
    ['/a/b?k=1', '/a/b?k=1&token=t'],
    ['/a/#/p?k=1', '/a/#/p?k=1&token=t'],
    ['/a/?k=1#/p', '/a/?k=1#/p?token=t'],
    ['/a#top', '/a?token=t#top'],
    ['/a?k=%26#top?', '/a?k=%26&token=t#top?'],
    ['/a#why?', '/a?token=t#why?'],
    ['/a#/p#top', '/a#/p?token=t#top'],
  ])('%s becomes %s', (address, result) => {
    expect(withQuery(address, { token: 't', empty: '', number: 5, missing: undefined })).toBe(result)
  })

  it('escapes values, so that they cannot add a parameter or end the query', () => {
    const token = 'a+b &admin=1#100%25'
    const { searchParams } = new URL(withQuery('https://m.qinghe.example/', { token }))
    expect([...searchParams]).toEqual([['token', token]])
  })

  it('returns the address unchanged without values', () => {
    expect(withQuery('/a', { token: '' })).toBe('/a')
  })
})

it.each([
  ['https://a.example/!b-.~1._~c-.~2-._top', 'https://a.example/?b=1&c=2#top'],
  ['https%3A%2F%2Fa.example%2F%3Fb%3D1%26to%3D%252Fc', 'https://a.example/?b=1&to=%2Fc'],
  ['%2Fa!b-.~1', '/a?b=1'],
  // an ordinary address, whose parameter is another one
  ['https://a.example/#!/?to=https%3A%2F%2Fb.example%2F%3Fc%3D1%26d', undefined],
])('the link %s leads to %s', (text, address = text) => {
  expect(linkedAddress(text)).toBe(address)
})
