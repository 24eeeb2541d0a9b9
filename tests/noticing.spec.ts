import { expect, open, test } from './fixtures'

// Checks that the fixtures notice errors.

const CALL = 'POST /ab_test/isEnable'

test('a call fails once as planned, and a held reply is that of its arrival', async ({ backend, page }) => {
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

test('an error while a page is drawn is noticed', async ({ expectError, page }) => {
  expectError(/cannot be drawn/)
  await open(page, '/desk')
  await page.getByRole('button', { name: 'Break' }).click()
})

test('a reply that crashes is noticed', async ({ backend, request }) => {
  backend.answer(CALL, () => {
    throw new TypeError('a crash that this test asks for')
  })
  await request.post('/gateway-1/ab_test/isEnable')
  expect(backend.crashes.splice(0)).toEqual([expect.stringContaining('this test asks for')])
})
