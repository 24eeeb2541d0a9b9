import { asCustomer, expect, open, readToast, test } from './fixtures'

test.beforeEach(({ page }) => page.clock.install())

const CALL = '/ab_test/isEnable'

test('when a gateway is unreachable, the app uses the other one', async ({ backend, context, page }) => {
  await asCustomer(context)
  await open(page, '/desk')
  await expect(page.getByTestId('customer')).toHaveText('林小满')
  const asked = () =>
    backend.requests.filter(({ call }) => call.endsWith(CALL)).map(request => request.gateway)
  const answer = page.getByTestId('answer')
  backend.answer(`GET ${CALL}`, () => 'yes')

  backend.breakGateway('gateway-1')
  await page.getByRole('button', { name: 'Ask' }).click()
  await expect(answer).toHaveText('yes')
  expect(asked()).toEqual(['gateway-2'])

  // the gateway is remembered
  await page.reload()
  await page.getByRole('button', { name: 'Ask' }).click()
  await expect(answer).toHaveText('yes')
  expect(asked()).toEqual(['gateway-2', 'gateway-2'])

  // when both fail, there is one message, and the customer can try again
  backend.breakGateway('gateway-2')
  await page.getByRole('button', { name: 'Ask' }).click()
  await expect(answer).toContainText('refused: 网络异常')
  await readToast(page, '网络异常，请切换网络后重试～')
  backend.mendGateway('gateway-1')
  await page.getByRole('button', { name: 'Ask' }).click()
  await expect(answer).toHaveText('yes')
})
