import { asCustomer, expect, open, test } from './fixtures'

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

test('several quick steps back ask only once, and the page stays', async ({ page }) => {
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
    await page.evaluate(pause => {
      history.back()
      setTimeout(() => history.back(), pause)
    }, pause)
    await page.waitForTimeout(500)
    await expect(question).toHaveCount(1)
    // going back again cancels the question, without a yes
    await page.evaluate(() => history.back())
    await expect(question).toHaveCount(0)
    await expect.poll(() => page.url()).toBe(address)
    await page.waitForTimeout(300)
  }
  await expect(desk.getByLabel('Words')).toHaveValue('half a sentence')
})

test('a page that opens during a step back can be left', async ({ page }) => {
  await open(page, '/desk')
  const desk = page.locator('section:not([inert])')
  const step = () => new URL(page.url().replace('#', '')).searchParams.get('step')
  for (const pause of [0, 10, 20]) {
    for (let pages = 0; pages < 3; pages++) {
      await desk.getByRole('button', { name: 'Next page' }).click()
    }
    await page.evaluate(pause => {
      history.back()
      // on the page that is there by then: on a slow machine, the step back is over
      setTimeout(() => {
        const buttons = [...document.querySelectorAll<HTMLElement>('section:not([inert]) button')]
        buttons.find(button => button.textContent === 'Next page')!.click()
      }, pause)
    }, pause)
    await page.waitForTimeout(1500)
    const before = Number(step())
    await page.evaluate(() => history.back())
    await expect(desk.getByTestId('params')).toHaveText(`{"step":"${before - 1}"}`)
    expect(Number(step())).toBe(before - 1)
  }
})
