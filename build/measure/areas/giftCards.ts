import type { Page } from '@playwright/test'
import { newCard } from '../../../backend/data/cards'
import { remember } from '../../../tests/fixtures'
import type { Bench } from '../bench'
import { inMs } from '../rounds'

export default async ({ backend, onPhone }: Bench) => ({
  'a change of the record tab, 300 gift cards': await onPhone(
    async page => {
      const [customer] = backend.chain.customers
      customer.giftCards = Array.from({ length: 300 }, (_, index) =>
        newCard(100, 'online_personal', { coverId: 101, balance: index % 2 ? 100 : 0 }),
      )
      await remember(page.context(), { login_token: `account-${customer.userId}` })
      await page.goto(`${backend.url}/#/giftCard`)
      await page.getByText('可用礼品卡余额(元)').waitFor()
      await page.getByRole('tab', { name: '礼品卡记录' }).click()
      return inMs(await timesToOtherCards(page))
    },
    { inCity: true },
  ),
})

/** Milliseconds from a tap on each tab until its cards are rendered. */
const timesToOtherCards = (page: Page) =>
  page.evaluate(async () => {
    const times: number[] = []
    const tabs = [...document.querySelectorAll<HTMLElement>('[role=tab]')]
    for (const name of ['已购买', '已使用', '全部', '已使用', '已购买', '全部']) {
      await new Promise(resolve => setTimeout(resolve, 300))
      const [before, start] = [document.querySelector('li.row'), performance.now()]
      tabs.find(tab => tab.textContent?.includes(name))!.click()
      await new Promise(requestAnimationFrame)
      const first = document.querySelector('li.row')
      if (!first || first === before) throw new Error(`no cards under ${name}`)
      // after this frame is rendered
      await new Promise(resolve => setTimeout(resolve))
      times.push(performance.now() - start)
    }
    return times
  })
