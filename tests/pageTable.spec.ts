import type { Page } from '@playwright/test'
import { follow, shown } from './accountSteps'
import { asCustomer, expect, open, pendingRequests, test } from './fixtures'
import { findAccessibilityProblems, findOverflow, hasContent, setTextSize } from './pageChecks'
import { type Example, examples, layers, visit, WITHOUT_CONTENT, WITHOUT_SCREEN } from './pageExamples'

interface Row {
  page: string
  routes?: readonly { name: string; alias: string; isOldTheme?: boolean; movedTo?: string }[]
}

/** Functions of the tests' root page. */
declare const walk: { rows: Row[]; toLobby(): Promise<unknown>; drawn(): Promise<true> }

const GROUPS = 6

/** A link as it is damaged by messengers and other apps. */
const damagedLinks = (alias: string) => {
  const [prefix] = alias.split('/:')
  return [prefix, `${prefix}//%/3/4/5/6?a=1&a=2&b=%`]
}

function addressesOf({ page, routes = [] }: Row) {
  const aliases = routes.filter(route => !route.isOldTheme).map(route => route.alias)
  return [
    page,
    ...aliases.map(alias => alias.replace(/:\w+\??/g, '1')),
    ...aliases.filter(alias => alias.includes(':')).flatMap(damagedLinks),
  ]
}

const nameOf = (row: Row) => row.routes?.[0].name ?? row.page

function exampleOf(row: Row) {
  const bare = row.routes?.[0].alias.replace(/\/:\w+\?/g, '') ?? row.page
  const example = examples[nameOf(row)] ?? bare
  if (example === bare && bare.includes(':')) throw new Error(`${bare} needs a line in pageExamples.ts`)
  return example
}

/** The page that a row opens; different for moved pages. */
const pageFor = (row: Row, rows: Row[]) =>
  (rows.find(({ routes }) => routes?.some(({ name }) => name === row.routes?.[0].movedTo)) ?? row).page

/** Returns a function that waits until the current page has loaded and rendered everything. */
function trackRequests(page: Page) {
  const pending = pendingRequests(page, type => type !== 'image')
  return () =>
    expect
      .poll(
        async () => {
          await page.waitForFunction(() => typeof walk === 'undefined' || walk.drawn())
          return [...pending].map(request => request.url())
        },
        { intervals: [10] },
      )
      .toEqual([])
}

/**
 * Soft, so that one run reports all pages. The long time-out is for fading toasts, and for long lists on a
 * busy machine.
 */
const softExpect = expect.configure({ soft: true, timeout: 30_000 })

async function expectUsable(page: Page, name: string) {
  // start with the current width, which saves a layout
  for (const width of page.viewportSize()!.width === 320 ? [320, 430] : [430, 320]) {
    await page.setViewportSize({ width, height: 740 })
    await softExpect.poll(() => findOverflow(page), `${name}: off the screen at ${width} px`).toEqual([])
  }
  await setTextSize(page, '130%')
  await softExpect.poll(() => findOverflow(page), `${name}: off the screen with larger text`).toEqual([])
  await setTextSize(page, '')
  await softExpect.poll(() => findAccessibilityProblems(page), `${name}: accessibility`).toEqual([])
}

test.describe('every page', () => {
  test.use({ contextOptions: { reducedMotion: 'reduce' }, deviceScaleFactor: 1, actionTimeout: 30_000 })

  for (let group = 0; group < GROUPS; group++) {
    test(`fits a phone, is accessible and opens by all of its addresses, ${group + 1} of ${GROUPS}`, async ({
      backend,
      context,
      page,
    }) => {
      test.setTimeout(300_000)
      const opened: string[] = []
      await page.exposeFunction('onPageOpened', (path: string) => opened.push(path))
      const untilLoaded = trackRequests(page)
      await asCustomer(context)
      await open(page, '/lobby')
      const rows = await page.evaluate(() => walk.rows)
      const ownRows = rows.filter((_, index) => index % GROUPS === group)

      /** The previous page may have left the app. */
      const fromLobby = (go: () => Promise<unknown> = async () => {}) =>
        expect(async () => {
          if (!page.url().includes('/tests/pages/')) await open(page, '/lobby')
          await page.evaluate(() => walk.toLobby())
          opened.length = 0
          await go()
        }).toPass({ intervals: [10], timeout: 20_000 })

      const seen = new Set<Example>()
      for (const row of ownRows.filter(row => !WITHOUT_SCREEN.includes(nameOf(row))))
        await test.step(nameOf(row), async () => {
          await fromLobby()
          await visit(exampleOf(row), page, backend.chain)
          seen.add(exampleOf(row))
          await expect.poll(() => opened.at(-1), { intervals: [10] }).toBe(pageFor(row, rows))
          await untilLoaded()
          if (!WITHOUT_CONTENT.includes(row.page))
            await softExpect
              .poll(() => hasContent(page), { message: `${nameOf(row)}: content`, intervals: [50] })
              .toBe(true)
          await expectUsable(page, nameOf(row))

          // check pages that open with a layer also without it
          if (!(await page.locator('[aria-modal]:visible').count())) return
          await page.keyboard.press('Escape')
          await expectUsable(page, nameOf(row))
        })

      for (const [name, example] of Object.entries(layers).filter((_, index) => index % GROUPS === group))
        await test.step(name, async () => {
          await fromLobby()
          await visit(example, page, backend.chain)
          await expect(shown(page).getByRole('dialog')).toBeVisible()
          await untilLoaded()
          await expectUsable(page, name)
        })

      // last, because invalid parameters can leave broken data in the Pinia stores
      for (const row of ownRows)
        for (const address of addressesOf(row).filter(address => !seen.has(address)))
          await test.step(address, async () => {
            await fromLobby(() => follow(page, address))
            await expect.poll(() => opened, { intervals: [10] }).toContain(pageFor(row, rows))
            await untilLoaded()
          })
    })
  }
})

test('old links open the old theme site with their parameters', async ({ page }) => {
  await open(page, '/themeFairy!a=1._~b=2-._part')
  await expect(page).toHaveTitle('往期主题')
  expect(page.url()).toMatch(/\/zeva-h5-old\/theme.html#\/themeFairy\?a=1&b=2&distinctID=[\w-]+$/)
})

for (const address of [
  '/no/such/page',
  '/pagesA/product/prodDetail/index',
  '/webview?jump=nobody&orderNum=1',
])
  test(`an address without a page opens the home tab: ${address}`, async ({ page }) => {
    await open(page, address)
    await expect(page).toHaveTitle('首页')
  })
