import { pathToFileURL } from 'node:url'
import { connect, expect, test } from './fixtures'

test('the app and its pages load from files', async ({ backend, context, page }) => {
  const app = pathToFileURL('dist-stand-in-shell/app/index.html').href
  await context.setOffline(true)
  await page.goto(app)
  const tabIcons = page.getByRole('navigation').locator('img')
  const widths = () =>
    tabIcons.evaluateAll(images => images.map(image => (image as HTMLImageElement).naturalWidth))
  await expect.poll(widths).toEqual([56, 56, 56, 56])

  await context.setOffline(false)
  await connect(context, backend)
  await page.goto(app)
  await expect(page).toHaveTitle('首页')
  const broken = () => [...document.images].filter(image => image.complete && !image.naturalWidth)
  await expect(page.getByRole('img').first()).toBeVisible()
  expect(await page.evaluate(`(${broken})().map(image => image.src)`)).toEqual([])

  await page.evaluate(() => (location.hash = '#/protocol'))
  await expect(page.getByText('示例文本')).toBeVisible()

  await page.evaluate(() => (location.hash = '#/welcome'))
  await page.getByRole('button', { name: '同意', exact: true }).click()
  await page.getByPlaceholder('请输入手机号码').fill('13800000001')
  await page.getByRole('checkbox', { name: /已阅读并同意/ }).check()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page.getByRole('dialog', { name: '安全验证' })).toBeVisible()
})
