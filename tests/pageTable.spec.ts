import type { Page, Request } from '@playwright/test'
import { asCustomer, expect, open, test } from './fixtures'

interface Row {
  page: string
  routes?: readonly { name: string; alias: string; isOldTheme?: boolean; movedTo?: string }[]
}

/** What the tests' root page offers for the walk. */
declare const walk: { rows: Row[]; toLobby(): Promise<unknown>; drawn(): Promise<true> }

const GROUPS = 4

/** What people and other apps make of a link. */
const broken = (alias: string) => {
  const [prefix] = alias.split('/:')
  return [prefix, `${prefix}//%/3/4/5/6?a=1&a=2&b=%`]
}

function addressesOf({ page, routes = [] }: Row) {
  const aliases = routes.filter(route => !route.isOldTheme).map(route => route.alias)
  return [
    page,
    ...aliases.map(alias => alias.replace(/:\w+\??/g, '1')),
    ...aliases.filter(alias => alias.includes(':')).flatMap(broken),
  ]
}

/** The page that opens for a row: its own, unless it has moved. */
const pageFor = (row: Row, rows: Row[]) =>
  (rows.find(({ routes }) => routes?.some(({ name }) => name === row.routes?.[0].movedTo)) ?? row).page

/** Gives a way to wait until the page on top has its code and its replies, and is drawn with them. */
function watchScreen(page: Page) {
  const travelling = new Set<Request>()
  page.on('request', request => request.resourceType() === 'image' || travelling.add(request))
  page.on('requestfinished', request => travelling.delete(request))
  page.on('requestfailed', request => travelling.delete(request))
  // what a document that is gone has asked for is not always called off
  page.on('domcontentloaded', () => travelling.clear())
  return () =>
    expect
      .poll(
        async () => {
          await page.waitForFunction(() => typeof walk === 'undefined' || walk.drawn())
          return [...travelling].map(request => request.url())
        },
        { intervals: [10] },
      )
      .toEqual([])
}

for (let group = 0; group < GROUPS; group++) {
  test(`every page opens by both of its addresses, ${group + 1} of ${GROUPS}`, async ({ context, page }) => {
    test.setTimeout(180_000)
    const opened: string[] = []
    await page.exposeFunction('onPageOpened', (path: string) => opened.push(path))
    const screenIsThere = watchScreen(page)
    await asCustomer(context)
    await open(page, '/lobby')
    const rows = await page.evaluate(() => walk.rows)

    for (const row of rows.filter((_, index) => index % GROUPS === group))
      for (const address of addressesOf(row))
        await test.step(address, async () => {
          // the page before may have led out of the app, or be just about to
          await expect(async () => {
            if (!page.url().includes('/tests/pages/')) await open(page, '/lobby')
            await page.evaluate(() => walk.toLobby())
            opened.length = 0
            await page.evaluate(to => (location.hash = to), address)
          }).toPass({ intervals: [10], timeout: 20_000 })
          await expect.poll(() => opened, { intervals: [10] }).toContain(pageFor(row, rows))
          await screenIsThere()
        })
  })
}

test('links of former times reach the old theme site, with what they carry', async ({ page }) => {
  await open(page, '/themeFairy!a=1._~b=2-._part')
  await expect(page).toHaveTitle('往期主题')
  expect(page.url()).toMatch(/\/zeva-h5-old\/theme.html#\/themeFairy\?a=1&b=2&distinctID=[\w-]+$/)
})

for (const address of [
  '/no/such/page',
  '/pagesA/product/prodDetail/index',
  '/webview?jump=nobody&orderNum=1',
])
  test(`${address}, which leads to no page, leads home`, async ({ page }) => {
    await open(page, address)
    await expect(page).toHaveTitle('首页')
  })
