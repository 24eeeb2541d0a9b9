import { readFile } from 'node:fs/promises'
import type { IncomingMessage } from 'node:http'
import { extname, join, normalize, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { delay } from 'es-toolkit'
import { type Context, Hono } from 'hono'
import { compress } from 'hono/compress'
import { cors } from 'hono/cors'
import project from '../package.json' with { type: 'json' }
import { absolutePictures } from './absolutePictures'
import { areas } from './areas'
import { CAPTCHA_SCRIPT } from './captcha'
import { cashier } from './cashier'
import { createChain } from './data'
import { closeOverdueOrders } from './data/orderLife'
import { backOffice } from './pages/backOffice'
import { cropPage } from './pages/cropPage'
import { frontPage } from './pages/frontPage'
import { pictureSize, UnknownPicture } from './pictures'
import { pictureFile, realFile } from './pictures/files'
import { certificatesPage } from './pages/membership'
import { otherSites } from './pages/otherSites'
import { createPlannedFailures } from './plannedFailures'
import { type Call, Refusal, type Reply } from './reply'
import { objectStorage } from './storage'

/** The real back end has three hosts. Here, each of them is a path prefix. */
export type Gateway = 'gateway-1' | 'gateway-2' | 'business'

export interface Request {
  gateway: Gateway
  /** "GET /appointment_platform/user/user/detail" */
  call: string
  data: Record<string, unknown>
  headers: Record<string, string | undefined>
}

interface Options {
  port?: number
  /** The folder of the built app. */
  app?: string
  /** Each reply takes up to this many ms, so that replies can overtake each other. */
  lateness?: number
}

/** Fades between three of the campaign's stills (`videoStill`). */
const LOVE_LETTER_FILM = fileURLToPath(new URL('pictures/seasons/loveLetter.mp4', import.meta.url))

/** Starts a back end with new data. */
export async function startBackend({ port = 0, app: appFolder = 'dist', lateness = 0 }: Options = {}) {
  const chain = createChain()
  const requests: Request[] = []
  const events: { event: string; properties: Record<string, unknown> }[] = []
  const unknown = new Set<string>()
  const crashes: string[] = []
  const broken = new Set<Gateway>()
  const answers = new Map<string, Reply>()
  const failures = createPlannedFailures()
  const pictures = { asFiles: false }
  const listeners: ((request: Request) => void)[] = []

  const app = new Hono()
  app.use(compress(), cors(), absolutePictures)
  app.onError((crash, context) => {
    if (crash instanceof UnknownPicture) {
      unknown.add(`GET /pictures${crash.message}`)
      return context.text('Not Found', 404)
    }
    console.error(crash)
    crashes.push(`${context.req.method} ${context.req.path}: ${crash.stack}`)
    return context.text('Internal Server Error', 500)
  })

  // WeChat's sign-in. Everyone is logged in as 林小满.
  app.get('/:gateway{gateway-1|gateway-2}/user_auth/wechat/url', context =>
    context.redirect(`${context.req.query('url')}?temp_token=temp-1`),
  )

  app.all('/:gateway{gateway-1|gateway-2|business}/:path{.+}', async context => {
    const gateway = context.req.param('gateway') as Gateway
    if (broken.has(gateway)) return hangUp(context)

    const name = `${context.req.method} /${context.req.param('path')}`
    const data = context.req.method === 'GET' ? queryOf(context) : await bodyOf(context)
    if (!data) return context.body(null)
    const request = { gateway, call: name, data, headers: context.req.header() }
    requests.push(request)
    for (const listener of listeners) listener(request)

    closeOverdueOrders(chain)
    const reply = answers.get(name) ?? areas[name]
    if (!reply) {
      unknown.add(name)
      return context.json({ success: false, error_code: 404, error_msg: `没有这个接口：${name}` })
    }
    const call: Call = {
      data,
      chain,
      token: context.req.header('x-stream-id'),
      logIn: token => {
        context.header('x-stream-id', token)
        context.header('Access-Control-Expose-Headers', 'x-stream-id')
      },
    }
    const planned = failures.take(name, data)
    planned.postponed?.arrive()
    await planned.postponed?.released
    try {
      if (planned.failure instanceof Refusal) throw planned.failure
      if (planned.failure) return hangUp(context)
      const msg = (await reply(call)) ?? null
      return planned.losesReply ? breakOff(context) : context.json({ success: true, msg })
    } catch (failure) {
      if (!(failure instanceof Refusal)) throw failure
      if (planned.losesReply) return breakOff(context)
      return context.json({ success: false, error_code: failure.code, error_msg: failure.message })
    } finally {
      planned.held?.arrive()
      await planned.held?.released
      if (lateness) await delay(lateness * Math.random() ** 2)
    }
  })

  app.route('/', objectStorage(chain))
  app.get('/pictures/app/activity/confessionSeason/520-new.mp4', serveStatic({ path: LOVE_LETTER_FILM }))
  app.get('/pictures/:path{.+}', async context => {
    const path = `/${context.req.param('path')}`
    const query = new URL(context.req.url).search.slice(1)
    if (query.startsWith('imageInfo')) return context.json(pictureSize(path))
    const { type, body } = await (pictures.asFiles
      ? realFile(path, query)
      : pictureFile(path, query, context.req.header('accept')))
    context.header('Cache-Control', 'max-age=86400')
    context.header('Vary', 'Accept', { append: true })
    return context.body(body, 200, { 'Content-Type': type })
  })
  app.get('/crop/', cropPage)

  app.get('/stand-in/', context => context.html(frontPage(chain)))
  app.route('/', backOffice(chain))
  app.get('/captcha.js', context => context.body(CAPTCHA_SCRIPT, 200, { 'Content-Type': TYPES['.js'] }))
  app.get('/error-texts', context => context.json({ text: '' }))
  app.get('/packages/version.json', context =>
    context.json({ 'app-h5': project.version, forceUpdate: false }),
  )
  app.get('/monitor', context => context.body(null, 204))
  app.post('/analytics/sa', async context => {
    const { data_list } = await context.req.parseBody()
    events.push(...(JSON.parse(Buffer.from(String(data_list), 'base64').toString()) as typeof events))
    return context.body(null, 204)
  })
  app.route('/', cashier(chain))
  app.get('/common-site/h5/', context => context.html(certificatesPage()))
  app.route('/', otherSites)

  app.get('*', async context => {
    const path = normalize(decodeURIComponent(context.req.path))
      .replaceAll(sep, '/')
      .replace(/\/$/, '/index.html')
    const file = await readFile(join(appFolder, path)).catch(() => null)
    if (!file) return context.notFound()
    const forever = path.startsWith('/assets/')
    context.header('Cache-Control', forever ? 'max-age=31536000, immutable' : 'no-cache')
    return context.body(file, 200, { 'Content-Type': TYPES[extname(path)] ?? 'application/octet-stream' })
  })

  const server = serve({ fetch: app.fetch, port, hostname: '127.0.0.1' })
  await new Promise(resolve => server.once('listening', resolve))
  const address = server.address() as { port: number }

  return {
    url: `http://127.0.0.1:${address.port}`,
    chain,
    requests,
    events,
    /** Unknown calls and pictures. */
    unknown,
    /** Errors in reply functions. */
    crashes,
    /** Answers one call differently: `answer('GET /a/b', () => [])`. */
    answer: (name: string, reply: Reply) => void answers.set(name, reply),
    /** `asFiles` sends pictures as the CDN does: an SVG costs the browser's main thread more than a WebP. */
    pictures,
    /** Runs before a call is answered, early enough to plan a failure for it. */
    onRequest: (listener: (request: Request) => void) => void listeners.push(listener),
    failOnce: failures.failOnce,
    loseReply: failures.loseReply,
    hold: failures.hold,
    postpone: failures.postpone,
    missedFailures: failures.missed,
    /** Makes a gateway unreachable. */
    breakGateway: (gateway: Gateway) => void broken.add(gateway),
    mendGateway: (gateway: Gateway) => void broken.delete(gateway),
    stop: () =>
      new Promise(resolve => {
        server.close(resolve)
        if ('closeAllConnections' in server) server.closeAllConnections()
      }),
  }
}

/** Reads "ids[]=1&ids[]=2" as the list `ids`. */
const queryOf = (context: Context) =>
  Object.fromEntries(
    Object.entries(context.req.queries()).map(([name, values]) =>
      name.endsWith('[]') ? [name.slice(0, -2), values] : [name, values[0]],
    ),
  )

/** Undefined when the browser cancelled the call. */
async function bodyOf(context: Context) {
  const body = await context.req.text().catch(() => '')
  if (body || !socketOf(context).destroyed) return JSON.parse(body || '{}') as Request['data']
}

export type Backend = Awaited<ReturnType<typeof startBackend>>

const socketOf = (context: Context) => (context.env as { incoming: IncomingMessage }).incoming.socket

/** Closes the connection without an answer. */
function hangUp(context: Context) {
  const socket = socketOf(context)
  // Browsers repeat a call when the connection closes without a byte, so send a few.
  socket.write('no reply\r\n\r\n')
  socket.destroy()
  return context.body(null)
}

/** Sends the beginning of a reply and then breaks off. */
function breakOff(context: Context) {
  socketOf(context).end('HTTP/1.1 200 OK\r\nContent-Length: 1000\r\nConnection: close\r\n\r\n{"succ')
  return context.body(null)
}

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
}
