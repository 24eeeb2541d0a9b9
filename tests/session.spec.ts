import { Refusal } from '../backend/reply'
import { asCustomer, expect, open, test } from './fixtures'

test('who is logged in stays so over a reload without a network', async ({ backend, context, page }) => {
  await asCustomer(context)
  await open(page, '/desk')
  await expect(page.getByTestId('customer')).toHaveText('林小满')
  for (const gateway of ['gateway-1', 'gateway-2', 'business'] as const) backend.breakGateway(gateway)
  await page.reload()
  await expect(page.getByTestId('customer')).toHaveText('林小满')

  // and the next start with a network logs in again
  for (const gateway of ['gateway-1', 'gateway-2', 'business'] as const) backend.mendGateway(gateway)
  const logins = () => backend.requests.filter(({ call }) => call === 'GET /user_auth/login/token').length
  const before = logins()
  await page.reload()
  await expect.poll(logins).toBe(before + 1)
})

test('a page that needs a login sends a stranger to the login page', async ({ page }) => {
  await open(page, '/member/level')
  await expect(page).toHaveTitle('登录注册')
})

test('a login that the back end no longer knows ends at the login page', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  await open(page, '/desk')
  await expect(page.getByTestId('customer')).toHaveText('林小满')
  backend.answer('GET /ab_test/isEnable', () => {
    throw new Refusal('登录已失效', 401)
  })
  await page.getByRole('button', { name: 'Ask' }).click()
  await expect(page).toHaveTitle('登录注册')
})

test('a full storage disturbs nothing', async ({ context, page }) => {
  await asCustomer(context)
  await context.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('full', 'QuotaExceededError')
    }
  })
  await open(page, '/desk')
  await expect(page.getByTestId('customer')).toHaveText('林小满')
})

for (const address of ['#/desk?x_stream_id=secret&step=1', '?x_stream_id=secret#/desk?step=1'])
  test(`a token in ${address} is gone from there at once, and the page has it`, async ({ page }) => {
    await page.goto(`/tests/pages/index.html${address}`)
    await expect(page.getByTestId('params')).toHaveText('{"x_stream_id":"secret","step":"1"}')
    expect(page.url()).not.toContain('secret')
  })
