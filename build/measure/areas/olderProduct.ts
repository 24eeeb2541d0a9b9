import { remember } from '../../../tests/fixtures'
import type { Bench } from '../bench'
import { timesToNewPrice } from '../gestures'
import { inMs } from '../rounds'

export default async ({ backend, onPhone }: Bench) => ({
  'from a tap to the new price, older picker with thirty products': await onPhone(
    async page => {
      await remember(page.context(), { login_token: 'account-1' })
      await page.goto(`${backend.url}/#/pagesA/product/prodDetail/index?brand=blue&pickPid=1009`)
      await page.getByRole('button', { name: '立即预约' }).click()
      await page.getByRole('button', { name: '确 定' }).click({ trial: true })
      return inMs(await timesToNewPrice(page))
    },
    { inCity: true },
  ),
})
