import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { Chain } from './data'
import { PICTURES } from './data/pictures'

/** The first bytes of each picture format. */
const SIGNATURES = {
  jpeg: /^ffd8ff/,
  png: /^89504e470d0a1a0a/,
  gif: /^474946383[79]61/,
  webp: /^52494646.{8}57454250/,
}

function kindOf(bytes: Buffer) {
  const start = bytes.toString('hex', 0, 12)
  return Object.entries(SIGNATURES).find(([, signature]) => signature.test(start))?.[0]
}

const isName = (key: unknown): key is string => typeof key === 'string' && /^\w[\w.-]*$/.test(key)

/** Replaces the object storage: takes an upload with a token and serves it in any size. */
export const objectStorage = ({ uploads }: Chain) =>
  new Hono()
    .post('/upload', async context => {
      const { token, file, key = randomUUID() } = await context.req.parseBody()
      if (typeof token !== 'string' || !uploads.tokens.has(token))
        return context.json({ error: 'bad token' }, 401)
      if (!isName(key)) return context.json({ error: 'a key is a plain name' }, 400)
      if (uploads.files.has(key)) return context.json({ error: 'file exists' }, 409)
      const bytes = Buffer.from(file instanceof File ? await file.arrayBuffer() : new ArrayBuffer(0))
      const kind = kindOf(bytes)
      if (!kind) return context.json({ error: 'not a picture' }, 415)
      uploads.files.set(key, { bytes, type: `image/${kind}` })
      return context.json({ url: key })
    })
    .get(`${PICTURES}/:folder{upload|compress}/:key`, (context, next) => {
      const file = uploads.files.get(context.req.param('key'))
      return file ? context.body(file.bytes, 200, { 'Content-Type': file.type }) : next()
    })
