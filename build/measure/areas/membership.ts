import type { Page } from '@playwright/test'
import { range } from 'es-toolkit'
import { remember } from '../../../tests/fixtures'
import type { Bench } from '../bench'
import { framesOf, framesOfScrolling, restOnHome, timeToNextPage } from '../gestures'
import { timed } from '../rounds'

const asMember = (page: Page) => remember(page.context(), { login_token: 'account-1' })

async function dragToAndFro(page: Page) {
  for (const distance of [-100, -60, -100, 100, 60, 100, 100, -100]) {
    await page.mouse.move(180, 140)
    await page.mouse.down()
    await page.mouse.move(180 + distance, 140, { steps: 20 })
    await page.mouse.up()
    await page.waitForTimeout(300)
  }
}

export default async ({ backend, onPhone }: Bench) => ({
  'from a tap on the profile tab to the member card': await timed(() =>
    onPhone(async page => {
      await asMember(page)
      await restOnHome(page, backend.url)
      return timeToNextPage(page, { tap: '.tab-bar button:nth-child(4)', content: '[aria-label=会员卡]' })
    }),
  ),
  'dragging the member card, frames above 50 ms': await onPhone(async page => {
    await asMember(page)
    await page.goto(`${backend.url}/#/home/profile`)
    await page.getByText('生日礼').waitFor()
    await page.waitForTimeout(2000)
    return framesOf(page, () => dragToAndFro(page))
  }),
  'a shop of 120 rewards, frames above 50 ms': await onPhone(async page => {
    const { rewards } = backend.chain
    backend.chain.rewards = range(120).map(at => ({
      ...rewards[at % 10],
      rewardId: at + 1,
      group: `第${(at % 6) + 1}组`,
    }))
    await asMember(page)
    await page.goto(`${backend.url}/#/member/milestone`)
    await page.getByRole('tab', { name: '第1组' }).waitFor()
    await page.waitForTimeout(2000)
    return framesOfScrolling(page)
  }),
})
