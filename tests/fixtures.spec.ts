import { expect, open, test } from './fixtures'

// Checks that the fixtures plan failures and detect errors.

const CALL = 'POST /ab_test/isEnable'

test('a planned failure happens once, and a delayed reply has the data of its request time', async ({
  backend,
  page,
}) => {
  let count = 0
  backend.answer(CALL, () => ++count)
  await page.goto('/official/')
  const send = () =>
    page.evaluate(() =>
      fetch('/gateway-1/ab_test/isEnable', { method: 'POST' }).then(
        reply => reply.json() as Promise<unknown>,
        () => 'no reply',
      ),
    )

  backend.failOnce(CALL, { code: 401 })
  backend.failOnce(CALL, { hangUp: true })
  expect(await send()).toMatchObject({ success: false, error_code: 401 })
  expect(await send()).toBe('no reply')

  const held = backend.hold(CALL)
  const first = send()
  await held.arrived
  expect(await Promise.race([first, send()])).toMatchObject({ msg: 2 })
  held.release()
  expect(await first).toMatchObject({ msg: 1 })
})

test('an error during rendering fails the test', async ({ expectError, page }) => {
  expectError(/cannot be drawn/)
  await open(page, '/desk')
  await page.getByRole('button', { name: 'Break' }).click()
})

test('an error in the back end is recorded', async ({ backend, request }) => {
  backend.answer(CALL, () => {
    throw new TypeError('a crash that this test asks for')
  })
  await request.post('/gateway-1/ab_test/isEnable')
  expect(backend.crashes.splice(0)).toEqual([expect.stringContaining('this test asks for')])
})
