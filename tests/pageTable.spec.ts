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
      const withParameters = aliases.filter(alias => alias.includes(':'))
      const filled = aliases.map(alias => alias.replace(/:\w+\??/g, '1'))
      for (const address of [path, ...filled, ...withParameters.flatMap(broken)]) {
        await page.goto('about:blank')
        await open(page, address)
        await expect(page, address).toHaveTitle(path === '/pagesB/hookTheme/index' ? '往期主题' : title)
        expect(errors, address).toEqual([])
      }
    }
  })
}

test('links of former times reach the old theme site, with what they carry', async ({ page }) => {
  await open(page, '/themeFairy!a=1._~b=2-._part')
  await expect(page).toHaveTitle('往期主题')
  expect(page.url()).toContain('/zeva-h5-old/theme.html#/themeFairy?a=1&b=2')
})

test('an address that no page has leads home', async ({ page }) => {
  await open(page, '/no/such/page')
  await expect(page).toHaveTitle('首页')
})
