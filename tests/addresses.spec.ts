import { asCustomer, expect, open, test } from './fixtures'

test.beforeEach(async ({ context }) => {
  await asCustomer(context)
  await context.route(/^https:/, route =>
    route.fulfill({ contentType: 'text/html', body: '<title>outside</title>' }),
  )
})

const FOREIGN = [
  'https://studio.example/a',
  'https://localhost.studio.example/',
  'https://localhost@studio.example/?x=localhost',
]

for (const address of FOREIGN) {
  test(`the login token never reaches ${address}`, async ({ page }) => {
    await open(page, `/desk?to=${encodeURIComponent(address)}`)
    await expect(page.getByTestId('customer')).toHaveText('林小满')
    await page.getByRole('button', { name: 'Open outside' }).click()
    await expect(page).toHaveTitle('outside')
    expect(page.url()).not.toContain('x_stream_id')
  })
}

test('a link to the app asks before it leads to another host', async ({ page }) => {
  const link = `/webview?url=${encodeURIComponent('https://studio.example/a')}`
  const question = page.getByRole('dialog').filter({ hasText: /前往\s*studio\.example\s*请勿/ })
  await open(page, link)
  await question.getByRole('button', { name: '留在这里' }).click()
  await expect(question).toBeHidden()
  await expect(page).toHaveTitle('首页')

  // encoded twice, with the signs of old links
  await page.goto('about:blank')
  const twice = encodeURIComponent(encodeURIComponent('https://studio.example/a!b-.~1._~c-.~2'))
  await open(page, `/webview?url=${twice}`)
  await question.getByRole('button', { name: '继续前往' }).click()
  await expect(page).toHaveTitle('outside')
  await expect(page).toHaveURL('https://studio.example/a?b=1&c=2')
})

test('a page of the house gets the login token', async ({ baseURL, page }) => {
  await open(page, `/desk?to=${encodeURIComponent(`${baseURL}/mini-program/`)}`)
  await expect(page.getByTestId('customer')).toHaveText('林小满')
  await page.getByRole('button', { name: 'Open outside' }).click()
  await expect(page).toHaveTitle('小程序')
  expect(page.url()).toMatch(/x_stream_id=.+/)
})

for (const address of [
  'javascript:document.title="run"',
  'data:text/html,<title>run</title>',
  'intent://run',
  ' java\tscript:document.title="run"',
])
  test(`nothing happens for ${JSON.stringify(address)}`, async ({ page }) => {
    await open(page, `/desk?to=${encodeURIComponent(address)}`)
    await page.getByRole('button', { name: 'Leave' }).click()
    await page.getByRole('button', { name: 'Open outside' }).click()
    await page.waitForTimeout(200)
    await expect(page).toHaveTitle('Desk')
    await open(page, `/webview?url=${encodeURIComponent(address)}`)
    await page.waitForTimeout(200)
    await expect(page).not.toHaveTitle('run')
  })
