import { range } from 'es-toolkit'
import { remember } from '../../../tests/fixtures'
import type { Bench } from '../bench'

const ORDERS = range(200).map(id => ({
  id,
  orderNo: `N${id}`,
  invoiceMoney: 79,
  storeId: 103,
  afterRetakeOrderId: null,
}))

export default async ({ backend, onPhone }: Bench) => ({
  'a tap on one of 200 orders to the new total drawn (50 ms)': await onPhone(async page => {
    // all on one page
    backend.answer('GET /appointment_platform/user/invoice/list', () => ({ data: ORDERS, total: 50 }))
    await remember(page.context(), { login_token: 'account-1' })
    await page.goto(`${backend.url}/#/invoiceTabs`, { waitUntil: 'networkidle' })
    await page.getByRole('button', { name: '确认' }).click()
    await page.getByRole('button', { name: '选择可开票订单门店' }).click()
    await page.getByRole('radio', { name: '滨江店' }).click()
    await page.getByRole('button', { name: '确 认' }).click()
    await page.getByRole('dialog').waitFor({ state: 'hidden' })
    await page.getByText('全选').waitFor()
    const time = await page
      .getByRole('article', { name: 'N1', exact: true })
      .evaluate(async (card: HTMLElement) => {
        await new Promise(requestAnimationFrame)
        const start = performance.now()
        card.click()
        await new Promise(requestAnimationFrame)
        // after this frame is rendered
        await new Promise(resolve => setTimeout(resolve))
        const took = performance.now() - start
        const total = document.querySelector('.bottom-bar .total')?.textContent
        if (document.querySelectorAll('article').length < 200 || !total?.includes('79'))
          throw new Error('the orders or their total are not there')
        return took
      })
    return `${Math.round(time)} ms`
  }),
})
