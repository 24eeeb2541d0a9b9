// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createChain } from '../data'
import { PASSWORD, SMS_CODE } from '../data/customers'
import { HEROES, HOT_PRODUCTS, LINES, STORIES } from '../data/home'
import { LEVEL_RULES } from '../data/membership'
import { OFFICIAL_POSTS, TAGS } from '../data/posts'
import { type Backend, startBackend } from '../server'

const chain = createChain()
const { cities, stores, customers, products, packages, discounts, orders, posts } = chain
const variants = products.flatMap(product => product.variants)
const posters = [...HEROES, ...Object.values(LINES).flatMap(line => line.banners)]

test.each([
  ['stores → cities', stores.map(store => store.storeCityId), cities.map(city => city.cityId)],
  ['cities → stores', cities.map(city => city.cityId), stores.map(store => store.storeCityId)],
  [
    'orders → customers',
    orders.flatMap(order => order.userId || []),
    customers.map(customer => customer.userId),
  ],
  ['orders → stores', orders.map(order => order.storeId), stores.map(store => store.storeId)],
  [
    'orders → variants',
    orders.flatMap(order => order.lines.map(line => line.skuId)),
    variants.map(v => v.skuId),
  ],
  ['posts → orders', posts.map(post => post.orderNo), orders.map(order => order.orderNo)],
  ['posts → tags', posts.flatMap(post => post.tagIds), TAGS.map(tag => tag.tagId)],
  [
    'stories → posts',
    [...STORIES, ...OFFICIAL_POSTS].map(({ postId }) => postId),
    posts.map(p => p.contentId),
  ],
  [
    'packages → products',
    packages.flatMap(({ subPackages }) =>
      subPackages.flatMap(({ slots }) => slots.flatMap(slot => slot.spuIds)),
    ),
    products.map(product => product.spuId),
  ],
  [
    'rewards',
    customers.flatMap(({ rewards }) => rewards.map(r => r.rewardId)),
    chain.rewards.map(r => r.rewardId),
  ],
  [
    'home, tags and discounts → products',
    [
      ...[...posters, ...HOT_PRODUCTS].map(({ spuId }) => spuId),
      ...[...Object.values(LINES), ...TAGS, ...discounts].flatMap(({ spuIds }) => spuIds),
    ],
    products.map(product => product.spuId),
  ],
  [
    'cart → variants',
    customers.flatMap(({ cart }) => cart.map(({ sku }) => sku.skuId)),
    variants.map(v => v.skuId),
  ],
  [
    'coupons → products',
    customers.flatMap(({ coupons }) => coupons.flatMap(({ spuIds = [] }) => spuIds)),
    products.map(product => product.spuId),
  ],
])('every id exists: %s', (_, named, known) => {
  expect(named.length).toBeGreaterThan(0)
  expect(named.filter(id => !(known as unknown[]).includes(id))).toEqual([])
})

test('the store of each order sells its products', () => {
  const misplaced = orders.filter(order => {
    const store = stores.find(({ storeId }) => storeId === order.storeId)!
    const sold = products.filter(({ line }) => line === store.storeType).flatMap(product => product.variants)
    return !order.lines.every(({ skuId }) => sold.some(variant => variant.skuId === skuId))
  })
  expect(misplaced).toEqual([])
})

test("each customer's level fits their points and purchases", () => {
  for (const { profile, level, points, consumeNum } of customers) {
    const growth = points.reduce((sum, record) => sum + Math.max(record.points, 0), 0)
    const reached = LEVEL_RULES.filter(rule => growth >= rule.exp || consumeNum >= rule.consumeNum)
    expect(level, profile.name).toBe(`v${reached.length}`)
  }
})

let backend: Backend
beforeEach(async () => void (backend = await startBackend()))
afterEach(() => backend.stop())

async function call(name: string, data?: object, token = '') {
  const [method, path] = name.split(' ')
  const query = method === 'GET' ? `?${new URLSearchParams({ ...data })}` : ''
  const response = await fetch(`${backend.url}/gateway-1${path}${query}`, {
    method,
    headers: { 'Content-Type': 'application/json', 'X-Stream-Id': token },
    body: method === 'GET' ? undefined : JSON.stringify(data),
  })
  return { ...(await response.json()), token: response.headers.get('x-stream-id') }
}

async function loginBySms(phone: string) {
  const { token } = (await call('POST /user_auth/adapt_verification', { phone, passToken: 'solved' })).msg
  await call('POST /appointment_platform/user/notify/get_sms_by_gee_test_token', { phone, token })
  return call('POST /user_auth/wxLoginByPhone', { phone, caption: SMS_CODE })
}

const phone = '13800000001'
const detail = 'GET /appointment_platform/user/user/detail'

test('a customer logs in by password, SMS code or account token, until they log out', async () => {
  const proof = (await call('POST /user_auth/adapt_verification', { phone, passToken: 'solved' })).msg
  const logins = [
    await call('POST /user_auth/login/pwd', { ...proof, phone, pass: PASSWORD }),
    await loginBySms(phone),
    await call('GET /user_auth/login/token', { token: 'account-1' }),
  ]
  for (const { token } of logins) {
    expect((await call(detail, {}, token)).msg).toMatchObject({ name: '林小满', phone })
  }
  await call('POST /user_auth/logout_by_token', {}, logins[0].token)
  expect(await call(detail, {}, logins[0].token)).toMatchObject({ success: false, error_code: 401 })
  expect((await call(detail, {}, logins[1].token)).success).toBe(true)
})

test('an unknown phone number becomes a new customer', async () => {
  const { token } = await loginBySms('13911112222')
  expect((await call(detail, {}, token)).msg).toMatchObject({ phone: '13911112222', hasPassword: false })
})

test.each([
  ['a wrong SMS code', 'POST /user_auth/wxLoginByPhone', { phone, caption: '000000' }, '验证码不正确'],
  [
    'a code that was never sent',
    'POST /user_auth/wxLoginByPhone',
    { phone, caption: SMS_CODE },
    '验证码不正确',
  ],
  ['no captcha', 'POST /user_auth/login/pwd', { phone, pass: PASSWORD }, '安全验证'],
  [
    'a wrong password',
    'POST /user_auth/login/pwd',
    { phone, pass: 'wrong', token: 'captcha-solved' },
    '手机号码或密码不正确',
  ],
  ['a foreign account token', 'GET /user_auth/login/token', { token: 'account-999' }, '重新登录'],
])('%s is refused', async (_, name, data, message) => {
  const reply = await call(name, data)
  expect(reply).toMatchObject({ success: false, token: null })
  expect(reply.error_msg).toContain(message)
})
