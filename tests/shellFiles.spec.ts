import { pathToFileURL } from 'node:url'
import { connect, expect, test } from './fixtures'

test('the app starts from files, and so do its pages', async ({ backend, context, page }) => {
  await connect(context, backend)
  await page.goto(pathToFileURL('dist-shell/app/index.html').href)
  await expect(page).toHaveTitle('首页')
  const broken = () => [...document.images].filter(image => image.complete && !image.naturalWidth)
  await expect(page.getByRole('img').first()).toBeVisible()
  expect(await page.evaluate(`(${broken})().map(image => image.src)`)).toEqual([])

  await page.evaluate(() => (location.hash = '#/protocol'))
  await expect(page.getByText('示例文本')).toBeVisible()
})
