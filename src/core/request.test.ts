import { beforeEach, expect, it, vi } from 'vitest'
import { ApiError, Outdated } from './apiError'
import { keepTrying } from './keepTrying'
import { showPage } from './navigation/stack'
import { notices, toast } from './notices'
import { del, get, head, post, put, read, whenLoginIsLost } from './request'
import { getToken, session, setToken } from './session'
import { tellFailure } from './tellFailure'

vi.mock('./monitor', () => ({ monitor: { api: vi.fn() } }))

interface Sent {
  url: string
  token?: string
  signal: AbortSignal
}
const sent: Sent[] = []
let answer: (call: Sent) => Response | Promise<Response>
vi.stubGlobal(
  'fetch',
  async (url: string, { headers, signal }: Sent & { headers?: Record<string, string> }) => {
    // ignore the error texts, and the checks whether the back end is back
    if (/error-texts|getServerTime/.test(url)) throw new Error('no answer')
    sent.push({ url, token: headers?.['X-Stream-Id'], signal })
    return answer(sent.at(-1)!)
  },
)
const loginLost = vi.fn()
const silentLogin = vi.fn()
whenLoginIsLost(loginLost, silentLogin)

const gives = (msg: unknown, init?: ResponseInit) => Response.json({ success: true, msg }, init)
const refuses = (error_code: number | string, more = {}) =>
  Response.json({ success: false, error_code, ...more })
const FAILURES = {
  unreachable: () => Promise.reject(new TypeError('broken')),
  silent: ({ signal }: Sent) =>
    new Promise<Response>((_, reject) => signal.addEventListener('abort', reject)),
  broken: () => new Response('Bad Gateway', { status: 502 }),
}
const verbs = { get, read, post, put, del }

beforeEach(() => {
  vi.useFakeTimers()
  sent.length = 0
  notices.toast = null
  loginLost.mockReset()
  silentLogin.mockReset().mockImplementation(async () => {
    setToken('new')
    return true
  })
  localStorage.clear()
})

it.each([
  ['get', 'unreachable', {}, 2],
  ['get', 'silent', {}, 2],
  ['read', 'silent', {}, 2],
  ['get', 'unreachable', { once: true }, 1],
  ['post', 'unreachable', {}, 1],
  ['put', 'unreachable', {}, 1],
  ['del', 'silent', {}, 1],
  ['post', 'unreachable', { loginRequest: true }, 2],
  ['post', 'silent', { loginRequest: true }, 1],
  ['get', 'broken', {}, 1],
] as const)(
  '%s to a gateway that is %s, with %j, is sent %d times',
  async (verb, failure, options, times) => {
    answer = FAILURES[failure]
    const outcome = verbs[verb]('/orders', {}, options).catch((error: ApiError) => [
      error,
      notices.toast?.text,
    ])
    await vi.advanceTimersByTimeAsync(40_000)
    expect(await outcome).toMatchObject([
      { name: 'ApiError', refused: false },
      '网络异常，请切换网络后重试～',
    ])
    expect(new Set(sent.map(({ url }) => url)).size).toBe(times)
    expect(sent).toHaveLength(times)
  },
)

it('a HEAD call sends its data as the query and returns the whole reply', async () => {
  answer = () => new Response(null, { headers: { etag: 'v7' } })
  expect((await head('/files', { name: 'a' })).headers.get('etag')).toBe('v7')
  expect(sent[0].url).toMatch(/files\?name=a$/)

  answer = () => new Response(null, { status: 404 })
  await expect(head('/files')).rejects.toMatchObject({ name: 'ApiError' })
})

it.each([
  [{ id: 7 }, { id: 7, loginToken: 'theirs' }],
  [null, { loginToken: 'theirs' }],
])('a login with the payload %j returns the new token without saving it', async (msg, payload) => {
  setToken('mine')
  answer = () => gives(msg, { headers: { 'x-stream-id': 'theirs' } })
  expect(await post('/login', {}, { loginRequest: true })).toEqual(payload)
  expect(getToken()).toBe('mine')
})

it('changes to the other gateway after each failure, for simultaneous reads and after a write', async () => {
  for (let round = 0; round < 2; round++) {
    sent.length = 0
    answer = call => (call.url === sent[0].url ? FAILURES.unreachable() : gives('ok'))
    expect(await Promise.all([get('/orders'), get('/orders')])).toEqual(['ok', 'ok'])
  }
  sent.length = 0
  await expect(post('/orders')).rejects.toThrow()
  await expect(post('/orders')).resolves.toBe('ok')
})

it('never repeats a call of the business gateway', async () => {
  answer = FAILURES.unreachable
  await expect(get('bsc-guide/cart')).rejects.toThrow()
  expect(sent.map(({ url }) => url)).toEqual(['/business/bsc-guide/cart'])
})

it('takes a number in place of the message as the code', async () => {
  answer = () => Response.json({ success: false, error_code: null, error_msg: 43369112104 })
  await expect(post('/orders')).rejects.toMatchObject({ code: 43369112104 })
  expect(notices.toast).toBeNull()
})

it('uses the format of the back end for queries', async () => {
  answer = () => gives(true)
  await get('bsc-a', { ids: [1, 2], at: '10:00 am', q: 'a&b', no: undefined, none: null, rows: [{ id: 3 }] })
  expect(sent[0].url).toBe(
    '/business/bsc-a?ids%5B%5D=1&ids%5B%5D=2&at=10:00+am&q=a%26b&rows%5B0%5D%5Bid%5D=3',
  )
})

it('removes nulls from the payload, unless the call keeps them', async () => {
  const untidy = { name: null, count: 0, rows: [{ id: 1, tags: null }, null] }
  answer = () => gives(untidy)
  expect(await get('/a')).toStrictEqual({ count: 0, rows: [{ id: 1 }] })
  expect(await get('/a', {}, { keepNulls: true })).toStrictEqual(untidy)
  answer = () => gives(null)
  expect(await get('/a')).toBeUndefined()
})

it('a login that is repeated on the other gateway returns the new token', async () => {
  setToken('old')
  answer = () =>
    sent.length === 1 ? FAILURES.unreachable() : gives(true, { headers: { 'x-stream-id': 'new' } })
  await expect(get('/login', {}, { loginRequest: true })).resolves.toEqual({ loginToken: 'new' })
  expect(sent.map(({ token }) => token)).toEqual([undefined, undefined])
})

it('sends the token only to the gateways', async () => {
  setToken('secret')
  answer = () => gives(true)
  await get('/user')
  await get('https://elsewhere.example/config.json')
  expect(sent.map(({ token }) => token)).toEqual(['secret', undefined])
})

it.each([
  ['/orders', '54106525702', 54106525702, false],
  ['/orders', 'S044RES004', 0, true],
  ['/bsc-guide/check', 'S044RES004', 'S044RES004', false],
  ['/orders', '101201002', 101201002, false],
  ['/bsc-guide/check', '101201002', '101201002', false],
  ['/orders', 17, 17, true],
])(
  'when %s is refused with %j, the error has the code %j and shows a toast: %s',
  async (path, sentCode, code, toasted) => {
    answer = () => refuses(sentCode, { error_msg: 'one', error_massage: 'two' })
    const failure = await post(path).catch((error: ApiError) => error)
    expect(failure).toMatchObject({ code, message: 'two', refused: true })
    expect(!!notices.toast).toBe(toasted)
  },
)

it.each([
  ['no answer', 'its own page', true],
  ['no answer', 'the next page', false],
  ['a refusal', 'the next page', true],
])('tells of %s on %s: %s', async (outcome, place, told) => {
  const open = (title: string) =>
    showPage(
      { row: { page: title, title, screen: async () => ({ default: {} }) }, params: {}, address: title },
      0,
    )
  open('cart')
  answer = outcome === 'a refusal' ? () => refuses('54106525702') : FAILURES.unreachable
  const load = get('/cart').catch(tellFailure)
  if (place === 'the next page') open('orders')
  await expect(load).rejects.toBeInstanceOf(ApiError)
  expect(!!notices.toast).toBe(told)
})

const logIn = async () => {
  setToken('new')
  return true
}
const logInAnother = () => {
  session.end()
  return logIn()
}
it.each([
  ['a login works', logIn, 'done', 'done'],
  ['the customer declines', async () => false, ApiError, ApiError],
  ['the back end does not answer', () => Promise.reject(new ApiError()), ApiError, ApiError],
  ['another customer logs in', logInAnother, 'done', Outdated],
])('a read and a write after a refused token, when %s', async (_, login, ...ends) => {
  setToken('old')
  loginLost.mockImplementation(login)
  answer = ({ token }) => (token === 'new' ? gives('done') : refuses(401))
  const outcomes = [get('/orders'), post('/refund')].map(call => call.catch(error => error.constructor))
  expect(await Promise.all(outcomes)).toEqual(ends)
  expect(notices.toast).toBeNull()
  expect(sent.filter(({ url, token }) => url.endsWith('refund') && token === 'new')).toHaveLength(
    ends[1] === 'done' ? 1 : 0,
  )
})

it('uses a token that was renewed meanwhile, and asks for a login only once', async () => {
  setToken('old')
  answer = () => {
    setToken('new')
    return sent.length === 1 ? refuses(401) : gives('done')
  }
  expect(await post('/refund')).toBe('done')
  expect(loginLost).not.toHaveBeenCalled()

  loginLost.mockImplementation(logIn)
  answer = () => refuses(401, { error_msg: '请先登录' })
  await expect(get('/orders')).rejects.toMatchObject({ code: 401, message: '请先登录' })
  expect(loginLost).toHaveBeenCalledOnce()
})

it.each([
  ['a public read', () => get('/home'), 'for everybody'],
  ["a read of the customer's data", () => get('/orders'), Outdated],
  ['a write', () => post('/home'), Outdated],
  ['a login', () => get('/home', {}, { loginRequest: true }), Outdated],
  ['a part of a login', () => get('/home', {}, { partOfLogin: true }), Outdated],
])('%s drops its reply when the customer signs out meanwhile', async (_, call, outcome) => {
  setToken('hers')
  answer = ({ url }) => {
    if (sent.length > 1) return url.endsWith('home') ? gives('for everybody') : refuses(401)
    session.end()
    setToken('')
    return gives('for her', { headers: { 'x-stream-id': 'hers again' } })
  }
  expect(await call().catch((error: ApiError) => error.constructor)).toBe(outcome)
  expect([getToken(), notices.toast, loginLost.mock.calls]).toEqual(['', null, []])
})

it.each(['<html>Sign in to the Wi-Fi</html>', '{"status":503,"error":"Service Unavailable"}', 'null'])(
  'treats %s like a missing reply',
  async body => {
    answer = () => new Response(body)
    await expect(get('/user')).rejects.toMatchObject({
      refused: false,
      message: '网络异常，请切换网络后重试～',
    })
  },
)

it('a customer whose token has expired over night is not answered as a visitor', async () => {
  setToken('old')
  vi.advanceTimersByTime(11 * 3_600_000)
  answer = () => gives(1)
  await get('/stores')
  expect(sent).toMatchObject([{ token: 'new' }])

  // another one logs in during the silent login
  vi.advanceTimersByTime(11 * 3_600_000)
  silentLogin.mockImplementation(async () => {
    session.end()
    setToken('his')
  })
  await expect(post('/nickname')).rejects.toBeInstanceOf(Outdated)
  expect(sent).toHaveLength(1)
})

it('the message of a refusal replaces a toast, that of a lost network does not', async () => {
  toast('加购成功')
  answer = FAILURES.unreachable
  await expect(get('/count')).rejects.toThrow()
  expect(notices.toast?.text).toBe('加购成功')
  answer = () => refuses(1, { error_msg: '已下架' })
  await expect(get('/count')).rejects.toThrow()
  expect(notices.toast?.text).toBe('已下架')
})

it('work in the background fails without a message, and is repeated ever more rarely, however often it was started', async () => {
  const later = (reply: Response) => new Promise<Response>(resolve => setTimeout(resolve, 100, reply))
  answer = ({ url }) => (url.endsWith('count') ? FAILURES.unreachable() : later(gives([])))
  const run = vi.fn(() => Promise.all([get('/coupons'), get('/count')]))
  await Promise.all([keepTrying(run), keepTrying(run), keepTrying(run)])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(notices.toast).toBeNull()
  expect(run.mock.calls.length).toBeGreaterThan(3)
  expect(run.mock.calls.length).toBeLessThan(10)
})
