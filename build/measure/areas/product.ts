import type { Bench } from '../bench'
import { HOT_PRODUCTS, restOnHome, timesToNewPrice, timeToNextPage } from '../gestures'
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
