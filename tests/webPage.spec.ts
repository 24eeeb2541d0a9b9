import type { Page } from '@playwright/test'
import { expect, lookAway, open, remember, test } from './fixtures'

const OWN = 'https://localhost'
const FOREIGN = 'https://story.example'

test.beforeEach(async ({ context }) => {
  await context.route(/^https:/, route =>
    route.fulfill({
      contentType: 'text/html',
      headers: route.request().url().includes('/masked')
        ? { 'content-security-policy': 'sandbox allow-scripts' }
        : {},
      body: `<button onclick="try { top.location = '/taken' } catch { this.append(' refused') }">Take over</button>
        <button onclick="parent.postMessage({ backUrlKey: true, backUrl: '${OWN}/next' }, '*')">Go on</button>`,
    }),
  )
})

const frame = (page: Page) => page.getByTitle('网页')
const button = (page: Page, name: string) => frame(page).contentFrame().getByRole('button', { name })
const scanned = (address: string) => `/webview?q=${encodeURIComponent(`${OWN}/scan?url=${address}`)}`

test('a scanned link keeps its query', async ({ page }) => {
  await open(page, scanned(`${FOREIGN}/?back_url=/a&b=1`))
  await expect(frame(page)).toHaveAttribute('src', /^https:\/\/story.example\/\?back_url=\/a&b=1&distinctID=/)
})

test('a page in the frame cannot replace the app', async ({ page }) => {
  await open(page, scanned(FOREIGN))
  await button(page, 'Take over').click()
  await expect(button(page, 'Take over refused')).toBeVisible()

  await lookAway(page)
  await expect(
    button(page, 'Take over refused'),
    'stays open while the customer reads an SMS code',
  ).toBeVisible()
})

test('a web page that was opened offline loads when the network is back', async ({ context, page }) => {
  await open(page, scanned(FOREIGN))
  await expect(button(page, 'Take over')).toBeVisible()
  await page.evaluate(() => (location.hash = '/protocol'))
  await expect(page.locator('.page:not([inert]) .rich-text')).toBeVisible()
  await expect(frame(page)).toHaveCount(0)
  await context.setOffline(true)
  await page.evaluate(() => history.back())
  await page.getByRole('button', { name: '重新加载' }).click()
  await context.setOffline(false)
  await expect(button(page, 'Take over')).toBeVisible()
})

for (const [sender, getsToken] of [
  [OWN, true],
  [FOREIGN, false],
  [`${FOREIGN}/masked`, false],
] as const)
  test(`an address sent by ${sender} gets ${getsToken ? 'the' : 'no'} login token`, async ({
    page,
    context,
  }) => {
    await remember(context, { login_token: 'account-1' })
    await open(page, '/')
    await page.waitForFunction(() => localStorage.getItem('x-stream-id-jssdk'))
    await page.evaluate(to => (location.hash = to), scanned(sender))
    await button(page, 'Go on').click()
    const hasToken = async () => {
      const shown = () =>
        page
          .frames()
          .find(one => one.url().startsWith(`${OWN}/next`))
          ?.url()
      await expect.poll(shown).toBeTruthy()
      return shown()!.includes('x_stream_id=')
    }
    expect(await hasToken()).toBe(getsToken)

    // the frame reloads when the customer returns to it
    await page.evaluate(() => (location.hash = '/protocol'))
    await expect(frame(page)).toHaveCount(0)
    await page.evaluate(() => history.back())
    expect(await hasToken()).toBe(getsToken)
  })
