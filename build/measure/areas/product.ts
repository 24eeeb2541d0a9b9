import type { Page } from '@playwright/test'
import type { Bench } from '../bench'
import { HOT_PRODUCTS, restOnHome, timeToNextPage } from '../gestures'
import { inMs, timed } from '../rounds'

export default async ({ backend, backendOfTests, onPhone }: Bench) => ({
  'from a tap to a product, its picture and name': await timed(() =>
    onPhone(
      async page => {
        await restOnHome(page, backend.url)
        return timeToNextPage(page, { tap: HOT_PRODUCTS, content: 'h1' })
      },
      { inCity: true },
    ),
  ),
  'from a tap to the new price, largest product': await onPhone(async page => {
    await page.goto(`${backendOfTests.url}/tests/pages/index.html#/optionSheet?spuId=1009`)
    await page.getByRole('button', { name: '确定' }).waitFor()
    return inMs(await timesToNewPrice(page))
  }),
})

/** Milliseconds from a tap on each option of the sheet until its new price has been drawn. */
const timesToNewPrice = (page: Page) =>
  page.evaluate(async () => {
    const times: number[] = []
    const price = () => document.querySelector('[role=dialog] strong')!.textContent
    for (const option of document.querySelectorAll<HTMLElement>('[role=dialog] [aria-pressed=false]')) {
      await new Promise(requestAnimationFrame)
      const [before, start] = [price(), performance.now()]
      option.click()
      await new Promise(requestAnimationFrame)
      if (price() === before) throw new Error(`no new price for ${option.textContent}`)
      // what follows the drawing of this frame
      await new Promise(resolve => setTimeout(resolve))
      times.push(performance.now() - start)
      option.click()
    }
    return times
  })
