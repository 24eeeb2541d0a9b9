import { asCustomer, expect, open, test } from './fixtures'

interface Row {
  page: string
  title: string
  routes?: { alias: string; isOldTheme?: boolean }[]
}

const GROUPS = 4

/** What people and other apps make of a link. */
const broken = (alias: string) => {
  const [prefix] = alias.split('/:')
  return [prefix, `${prefix}//%/3/4/5/6?a=1&a=2&b=%`]
}

for (let group = 0; group < GROUPS; group++) {
  test(`every page opens by both of its addresses, ${group + 1} of ${GROUPS}`, async ({ context, page }) => {
    test.setTimeout(120_000)
    await asCustomer(context)
    await open(page, '/')
    await expect(page).toHaveTitle('首页')
    const table = await page.evaluate(() => (window as unknown as { pageTable: Row[] }).pageTable)
    const rows = table.filter((_, index) => index % GROUPS === group)

    const errors: string[] = []
    page.on('console', message => message.type() === 'error' && errors.push(message.text()))

    for (const { page: path, title, routes = [] } of rows) {
      const aliases = routes.filter(route => !route.isOldTheme).map(route => route.alias)
      const expected = path === '/pagesB/hookTheme/index' ? '往期主题' : title
      for (const address of [path, ...aliases.map(alias => alias.replace(/:\w+\??/g, '1'))]) {
        await page.goto('about:blank')
        await open(page, address)
        await expect(page, address).toHaveTitle(expected)
      }
      for (const address of aliases.filter(alias => alias.includes(':')).flatMap(broken)) {
        await page.evaluate(to => (location.hash = to), address)
        await expect(page.locator('section.page:not([inert])'), address).toBeVisible()
        await expect(page, address).toHaveTitle(expected)
      }
      expect(errors, path).toEqual([])
    }
  })
}

test('links of former times reach the old theme site, with what they carry', async ({ page }) => {
  await open(page, '/themeFairy!a=1._~b=2-._part')
  await expect(page).toHaveTitle('往期主题')
  expect(page.url()).toMatch(/\/zeva-h5-old\/theme.html#\/themeFairy\?a=1&b=2&distinctID=[\w-]+$/)
})

for (const address of ['/no/such/page', '/webview?jump=nobody&orderNum=1'])
  test(`${address}, which leads to no page, leads home`, async ({ page }) => {
    await open(page, address)
    await expect(page).toHaveTitle('首页')
  })
