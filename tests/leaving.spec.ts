import type { Page } from '@playwright/test'
import { orderBy } from '../backend/data/orderSeed'
import { button, follow, shown } from './accountSteps'
import { asCustomer, endDoublePress, expect, open, openRestored, stopClock, test } from './fixtures'
import { afterTaps, examples, visit } from './pageExamples'

test.beforeEach(({ context }) => asCustomer(context))

test('a page can ask before the customer goes back', async ({ page }) => {
  await open(page, '/desk')
  const desk = page.locator('section:not([inert])')
  await desk.getByRole('button', { name: 'Next page' }).click()
  await expect(page).toHaveURL(/step=1/)
  await desk.getByLabel('Words').fill('half a sentence')
  const address = page.url()

  const goBack = () => page.evaluate(() => history.back())
  await goBack()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(desk.getByLabel('Words')).toHaveValue('half a sentence')
  await expect.poll(() => page.url()).toBe(address)

  await goBack()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveTitle('Desk')
  await expect(desk.getByLabel('Words')).toHaveValue('')
})

test('a page also asks in a tab that the browser has restored', async ({ backend, page }) => {
  const goBack = () => page.evaluate(() => history.back())
  await open(page, '/lobby')
  await openRestored(page, '/desk')
  const words = shown(page).getByLabel('Words')
  await words.click()
  await words.fill('half a sentence')
  await goBack()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(words).toHaveValue('half a sentence')
  await goBack()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveTitle('Lobby')

  // words in a sheet
  await openRestored(page, `/photoForDownload/${orderBy(backend.chain, 'not rated').orderNo}`)
  await page.getByRole('radio', { name: '4星' }).click()
  await button(page, '反馈更多建议').click()
  const advice = shown(page).getByRole('textbox')
  await advice.fill('再快一点')
  await goBack()
  await page.getByRole('button', { name: '继续编辑' }).click()
  await expect(advice).toHaveValue('再快一点')
})

test('a page that could not be left asks again', async ({ page }) => {
  await open(page, '/lobby')
  const opened = page.waitForEvent('popup')
  await page.evaluate(() => void window.open(location.href.replace('lobby', 'desk')))
  const tab = await opened
  const words = shown(tab).getByLabel('Words')
  for (const text of ['half a sentence', 'and the rest']) {
    await words.click()
    await words.fill(text)
    await tab.evaluate(() => history.back())
    await tab.getByRole('button', { name: '确认' }).click()
    // there is nothing before this page
    await expect.poll(() => tab.evaluate(() => history.state.entry)).toBe(0)
  }
  await expect(words).toHaveValue('and the rest')
})

test('a jump back over several pages asks for the covered ones, too', async ({ page }) => {
  await open(page, '/lobby')
  await follow(page, '#/desk')
  await shown(page).getByLabel('Words').fill('half a sentence')
  await shown(page).getByRole('button', { name: 'Next page' }).click()
  await expect(page).toHaveURL(/step=1/)
  for (const [answer, title] of [
    ['取消', 'Private desk'],
    ['确认', 'Lobby'],
  ]) {
    await page.evaluate(() => history.go(-2))
    await page.getByRole('button', { name: answer }).click()
    await expect(page).toHaveTitle(title)
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await endDoublePress(page)
  }
})

test('pages ask before the work of minutes is lost', async ({ backend, page }) => {
  test.slow()
  const goBack = () => page.evaluate(() => history.back())
  const question = (work: string) => page.getByRole('dialog').filter({ hasText: `现在离开，${work}不会保留` })
  await open(page, '/lobby')
  for (const [example, work, role] of [
    ['/FeedbackForm', '填写的反馈', 'textbox'],
    ['/sn/afterSale/T7', '填写的评价', 'textbox'],
    [examples.InvoiceForm, '填写的发票信息', 'textbox'],
    ['/addInvoiceTitle', '填写的发票信息', 'textbox'],
    [examples.appealMaterials, '填写的资料', 'textbox'],
    [examples.selectClothes, '选好的动作', 'checkbox'],
    [examples.giftCardGiven, '填写的寄语', 'textbox'],
    [examples.address, '填写的地址', 'textbox'],
    [afterTaps(examples.questionsDetail, '未解决'), '填写的反馈', 'textbox'],
  ] as const) {
    for (const hasWork of [false, true]) {
      await visit(example, page, backend.chain)
      const field = shown(page).getByRole(role).first()
      await expect(field).toBeVisible()
      if (hasWork) await (role === 'textbox' ? field.fill('很好') : field.click())
      await goBack()
      if (hasWork) await question(work).getByRole('button', { name: '离开' }).click()
      await expect(page).toHaveTitle('Lobby')
      // the next page's question can have the same words
      await expect(question(work)).toHaveCount(0)
    }
  }

  await visit('/photoForDownload/{not rated}', page, backend.chain)
  await page.getByRole('radio', { name: '4星' }).click()
  await button(page, '反馈更多建议').click()
  await shown(page).getByRole('textbox').fill('再快一点')
  await goBack()
  await question('填写的建议').getByRole('button', { name: '继续编辑' }).click()
  await expect(shown(page).getByRole('textbox')).toHaveValue('再快一点')
})

test('a page also asks while its words are being sent, until the answer comes', async ({ backend, page }) => {
  const goBack = () => page.evaluate(() => history.back())
  await open(page, '/lobby')
  await follow(page, '#/FeedbackForm')
  await shown(page).getByRole('textbox').fill('很好')
  const sending = backend.hold('POST /appointment_platform/user/user/feedback')
  await button(page, '提交反馈').click()
  await sending.arrived
  await goBack()
  await page.getByRole('button', { name: '继续编辑' }).click()
  await expect(page.getByRole('status')).toHaveText('加载中')
  await endDoublePress(page)
  await goBack()
  await expect(page.getByRole('button', { name: '继续编辑' })).toBeVisible()
  sending.release()
  await expect(page.getByRole('status')).toHaveText('提交成功！感谢您的反馈')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await endDoublePress(page)
  await goBack()
  await expect(page).toHaveTitle('Lobby')
})

test('several quick steps back ask only once, and the page stays', async ({ page }) => {
  const goBack = () => page.evaluate(() => history.back())
  await page.clock.install()
  await open(page, '/desk')
  const desk = page.locator('section:not([inert])')
  for (const step of [1, 2, 3]) {
    await desk.getByRole('button', { name: 'Next page' }).click()
    await expect(page).toHaveURL(new RegExp(`step=${step}`))
  }
  await desk.getByLabel('Words').fill('half a sentence')
  const address = page.url()

  const question = page.getByRole('dialog')
  for (const pause of [0, 50, 150]) {
    await stopClock(page)
    await Promise.all([goBack(), page.waitForTimeout(pause).then(goBack)])
    await page.waitForTimeout(500)
    await page.clock.resume()
    await expect(question).toHaveCount(1)
    await endDoublePress(page)
    // going back again cancels the question, without a yes
    await goBack()
    await expect(question).toHaveCount(0)
    await expect.poll(() => page.url()).toBe(address)
    await endDoublePress(page)
  }
  await expect(desk.getByLabel('Words')).toHaveValue('half a sentence')
})

/** Waits until the browser has not moved in its history for a second, which is longer than the app waits for it. */
const browserRests = (page: Page) =>
  page.evaluate(
    () =>
      new Promise(resolve => {
        let timer = setTimeout(resolve, 1000)
        navigation.addEventListener('currententrychange', () => {
          clearTimeout(timer)
          timer = setTimeout(resolve, 1000)
        })
      }),
  )

test('a page that opens during a step back can be left', async ({ page }) => {
  await open(page, '/desk')
  const desk = page.locator('section:not([inert])')
  const step = () => new URL(page.url().replace('#', '')).searchParams.get('step')
  for (const pause of [0, 10, 20]) {
    for (let pages = 0; pages < 3; pages++) {
      const next = Number(step()) + 1
      await desk.getByRole('button', { name: 'Next page' }).click()
      await expect(desk.getByTestId('params')).toHaveText(`{"step":"${next}"}`)
    }
    await page.evaluate(pause => {
      history.back()
      // on the page that is there by then: on a slow machine, the step back is over
      setTimeout(() => {
        const buttons = [...document.querySelectorAll<HTMLElement>('section:not([inert]) button')]
        buttons.find(button => button.textContent === 'Next page')!.click()
      }, pause)
    }, pause)
    await browserRests(page)
    const before = Number(step())
    await page.evaluate(() => history.back())
    await expect(desk.getByTestId('params')).toHaveText(`{"step":"${before - 1}"}`)
    expect(Number(step())).toBe(before - 1)
  }
})
