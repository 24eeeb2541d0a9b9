import { largeCatalogue } from '../../../backend/data/largeCatalogue'
import type { Bench } from '../bench'
import { framesOfScrolling } from '../gestures'

export default async ({ backend, backendOfTests, onPhone }: Bench) => ({
  '1,000 cards, frames above 50 ms': await onPhone(async page => {
    await page.goto(`${backendOfTests.url}/gallery/#/cards`)
    await page.locator('article img').first().waitFor()
    return framesOfScrolling(page)
  }),
  'a catalogue of 600 cards, frames above 50 ms': await onPhone(async page => {
    backend.answer('GET /bsc-guide/allProduct/getCategoryList', largeCatalogue)
    await page.goto(`${backend.url}/#/home/allProdList`)
    await page.getByRole('button', { name: '第1类 1', exact: true }).waitFor()
    // a pause before scrolling, as customers make
    await page.waitForTimeout(1000)
    return framesOfScrolling(page, 250)
  }),
})
