import axios, { AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios'
import { beforeEach, expect, it, vi } from 'vitest'
import type { ApiError } from './apiError'

vi.mock('./monitor', () => ({ monitor: { api: vi.fn() } }))
const sent: InternalAxiosRequestConfig[] = []
let answer: (config: InternalAxiosRequestConfig) => Partial<AxiosResponse>
axios.defaults.adapter = async config => {
  sent.push(config)
  return { status: 200, statusText: '', config, headers: {}, data: {}, ...answer(config) } as AxiosResponse
}
vi.stubGlobal('fetch', () => Promise.reject(new Error('no error texts')))

const { request, get, post, whenLoginIsLost } = await import('./request')
const { notices } = await import('./notices')
const { getToken, setToken } = await import('./session')
const loginLost = vi.fn()
whenLoginIsLost(loginLost)

const fails = (code: string) => (config: InternalAxiosRequestConfig) => {
  throw new AxiosError('broken', code, config)
}
const refuses =
  (error_code: number | string, more = {}) =>
  () => ({ data: { success: false, error_code, ...more } })

beforeEach(() => {
  sent.length = 0
  notices.toast = null
  loginLost.mockClear()
  localStorage.clear()
})

it.each([
  ['get', AxiosError.ERR_NETWORK, {}, 2],
  ['get', AxiosError.ETIMEDOUT, {}, 2],
  ['post', AxiosError.ERR_NETWORK, {}, 2],
  ['post', AxiosError.ETIMEDOUT, {}, 1],
  ['post', AxiosError.ERR_NETWORK, { once: true }, 1],
  ['get', AxiosError.ERR_BAD_RESPONSE, {}, 1],
  // the page was left
  ['get', AxiosError.ECONNABORTED, {}, 1],
] as const)('%s that fails with %s and %j is sent %d times', async (method, code, options, times) => {
  answer = fails(code)
  await expect(request(method, '/orders', {}, options)).rejects.toMatchObject({
    name: 'ApiError',
    refused: false,
  })
  expect(sent).toHaveLength(times)
  expect(new Set(sent.map(({ url }) => url)).size).toBe(times)
  expect(notices.toast?.text).toBe('网络异常，请切换网络后重试～')
})

it('never repeats a call of the business gateway', async () => {
  answer = fails(AxiosError.ERR_NETWORK)
  await expect(get('bsc-guide/cart')).rejects.toThrow()
  expect(sent.map(({ url }) => url)).toEqual(['/business/bsc-guide/cart'])
})

it('keeps the token of a login that only worked on the other gateway', async () => {
  setToken('old')
  answer = config =>
    sent.length === 1
      ? fails(AxiosError.ERR_NETWORK)(config)
      : { headers: { 'x-stream-id': 'new' }, data: { success: true, msg: 'ok' } }
  await expect(get('/login', {}, { loginRequest: true })).resolves.toBe('ok')
  expect(getToken()).toBe('new')
  expect(sent.map(({ headers }) => headers['X-Stream-Id'])).toEqual([undefined, undefined])
})

it('keeps the token to the gateways', async () => {
  setToken('secret')
  answer = () => ({ data: { success: true } })
  await get('/user')
  await get('https://elsewhere.example/config.json')
  expect(sent.map(({ headers }) => headers['X-Stream-Id'])).toEqual(['secret', undefined])
})

it.each([
  ['/orders', '54106525702', 54106525702, false],
  ['/orders', 'S044RES004', 0, true],
  ['/bsc-guide/check', 'S044RES004', 'S044RES004', false],
  ['/orders', '101201002', 101201002, false],
  ['/bsc-guide/check', '101201002', '101201002', false],
  ['/orders', 17, 17, true],
])('%s refused with %j has the code %j, toast %s', async (path, sentCode, code, toasted) => {
  answer = refuses(sentCode, { error_msg: 'one', error_massage: 'two' })
  const failure = await post(path).catch((error: ApiError) => error)
  expect(failure).toMatchObject({ code, message: 'two', refused: true })
  expect(!!notices.toast).toBe(toasted)
})

it.each(['', 'new'])(
  'asks for a login once when a token is refused, unless %j has replaced it',
  async fresh => {
    setToken('old')
    answer = () => {
      if (fresh && sent.length === 2) setToken(fresh)
      return refuses(401)()
    }
    await Promise.allSettled([get('/user'), get('/orders')])
    expect(getToken()).toBe(fresh)
    expect(loginLost).toHaveBeenCalledTimes(fresh ? 0 : 1)
  },
)

it.each(['<html>Sign in to the Wi-Fi</html>', { status: 503, error: 'Service Unavailable' }, null])(
  'takes %j for no answer of the back end',
  async data => {
    answer = () => ({ data })
    await expect(get('/user')).rejects.toMatchObject({
      refused: false,
      message: '网络异常，请切换网络后重试～',
    })
  },
)
