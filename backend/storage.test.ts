import { expect, it } from 'vitest'
import { createChain } from './data'
import { objectStorage } from './storage'

const GIF = 'GIF89a and so on'

it.each([
  ['a picture', {}, 200],
  ['an invalid token', { token: 'guessed' }, 401],
  ['a path as key', { key: '../app/logo.png' }, 400],
  ['an existing key', { key: 'taken' }, 409],
  ['a script instead of a picture', { file: '<svg onload="alert(1)"/>' }, 415],
])('an upload with %s', async (_, change, status) => {
  const chain = createChain()
  chain.uploads.tokens.add('issued')
  chain.uploads.files.set('taken', { bytes: Buffer.from(GIF), type: 'image/gif' })
  const storage = objectStorage(chain)
  const { token, key, file } = { token: 'issued', key: 'mine', file: GIF, ...change }
  const body = new FormData()
  body.set('token', token)
  body.set('key', key)
  body.set('file', new Blob([file], { type: 'image/png' }))

  expect((await storage.request('/upload', { method: 'POST', body })).status).toBe(status)
  const stored = await storage.request('/pictures/upload/mine?imageView2/2/w/100')
  expect(stored.ok && (await stored.text())).toBe(status === 200 && GIF)
})
