import type { Bench } from '../bench'
import { restOnHome, timeToNextPage } from '../gestures'
import { timed } from '../rounds'

export default async ({ backend, onPhone }: Bench) => ({
  'from a tap to the next tab': await timed(() =>
    onPhone(async page => {
      await restOnHome(page, backend.url)
      return timeToNextPage(page, { tap: '.tab-bar button:nth-child(2)' })
    }),
  ),
  'from a page back to the home tab': await timed(() =>
    onPhone(async page => {
      await restOnHome(page, backend.url)
      await page.evaluate(() => (location.hash = '#/refundRule'))
      await page.waitForTimeout(1000)
      return timeToNextPage(page)
    }),
  ),
})
