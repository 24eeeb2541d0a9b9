import { chromiumFlags, chromiumPath } from '../build/chromium.js'
import { asCustomer, drag, dragDown, expect, fingersOn, open, test } from './fixtures'
import { seeded } from './photoSteps'

// Browsers on phones reload a page that is pulled down; on computers, this has to be switched on.
test.use({
  launchOptions: { executablePath: chromiumPath(), args: [...chromiumFlags, '--pull-to-refresh=1'] },
})

test('the app does not reload when a sheet is pulled down', async ({ context, page, backend }) => {
  await asCustomer(context)
  await open(page, `/photoForDownload/${seeded(backend, 'not rated').orderNo}`)
  const stars = page.getByRole('radio', { name: '5星' })
  await stars.click()
  await dragDown(page)
  // the reload would begin late
  await page.waitForTimeout(1000)
  await expect(stars).toBeChecked()
})

// The same happens while the keyboard covers a part of the page.
test('a zoomed page can be moved with a finger', async ({ context, page }) => {
  await open(page, '/welcome')
  await expect(page.getByPlaceholder('请输入手机号码')).toBeVisible()
  const browser = await context.newCDPSession(page)
  await browser.send('Emulation.setPageScaleFactor', { pageScaleFactor: 1.3 })
  await drag(page, 500, 450, 350, 250)
  await expect.poll(() => page.evaluate(() => visualViewport!.offsetTop)).toBeGreaterThan(100)
})

test('a page that is scrolled while it opens is not pulled', async ({ page }) => {
  let load = () => {}
  const touched = new Promise<void>(resolve => (load = resolve))
  await page.route(/PullRefresh.*js/, route => touched.then(() => route.continue()))
  await open(page, '/home/orderList')
  const touch = await fingersOn(page)
  await touch('touchStart', 400)
  load()
  await expect(page.locator('.pull')).toBeAttached()
  await touch('touchMove', 350)
  await expect(page.locator('.pull')).toHaveText('')
})

test('a pull that begins on what the page replaces meanwhile ends with the finger', async ({
  backend,
  page,
}) => {
  const questions = backend.hold('GET /data_center/zeva/faq/getList')
  await open(page, '/questions')
  await expect(page.locator('.pull')).toBeAttached()
  const { y, height } = (await page.getByRole('progressbar').boundingBox())!
  const touch = await fingersOn(page)
  await touch('touchStart', y + height / 2)
  for (const way of [20, 40]) await touch('touchMove', y + height / 2 + way)
  await expect(page.locator('.pull')).toHaveText('下拉即可刷新...')
  questions.release()
  await expect(page.getByRole('progressbar')).toBeHidden()
  await touch('touchEnd')
  await expect(page.locator('.pull')).toHaveText('')
})

test('a finger that moves while a page loads does not load it once more', async ({ backend, page }) => {
  const holdQuestions = () => backend.hold('GET /data_center/zeva/faq/getList')
  await open(page, '/questions')
  const pull = page.locator('.pull')
  await expect(pull).toBeAttached()
  await expect(page.getByRole('progressbar')).toBeHidden()
  const questions = holdQuestions()
  await dragDown(page)
  await expect(pull).toHaveText('加载中...')
  const touch = await fingersOn(page)
  await touch('touchStart', 300)
  for (const height of [350, 400]) await touch('touchMove', height)
  questions.release()
  await expect(pull).toHaveText('')
  holdQuestions()
  // while a finger may scroll the page, the browser reports few of its moves
  await page.waitForTimeout(300)
  await touch('touchMove', 420)
  await touch('touchEnd')
  await expect(pull).toHaveText('')
})

test('two fingers zoom a page instead of pulling it, and one then moves it back down', async ({ page }) => {
  await open(page, '/home/orderList')
  await expect(page.locator('.pull')).toBeAttached()
  const touch = await fingersOn(page)
  await touch('touchStart', 400, 300)
  for (const way of [30, 60, 90]) await touch('touchMove', 400 + way, 300 - way)
  await touch('touchEnd')
  const hiddenAbove = () => page.evaluate(() => visualViewport!.offsetTop)
  await expect.poll(hiddenAbove).toBeGreaterThan(50)
  await drag(page, 100, 200, 300, 400, 500, 600)
  await expect.poll(hiddenAbove).toBe(0)
})

test('a tap, a sideways swipe or the rest of a zoom does not pull the page', async ({ page }) => {
  await open(page, '/home/orderList')
  /** Also reports the first few px, as iPhones do. False if the page keeps the browser from acting on it. */
  const touch = (type: string, ...places: [x: number, y: number][]) =>
    page.locator('.pull').evaluate(
      (pull, { type, places }) => {
        const touches = places.map(([clientX, clientY]) => ({ clientX, clientY }))
        const event = new Event(type, { bubbles: true, cancelable: true })
        return pull.dispatchEvent(Object.assign(event, { touches }))
      },
      { type, places },
    )
  await touch('touchstart', [200, 300])
  expect(await touch('touchmove', [200, 303])).toBe(true)
  expect(await touch('touchmove', [150, 310])).toBe(true)
  expect(await touch('touchmove', [200, 360])).toBe(false)
  // the upper one of two fingers is lifted first
  await touch('touchstart', [200, 300], [200, 500])
  expect(await touch('touchmove', [200, 502])).toBe(true)
})
