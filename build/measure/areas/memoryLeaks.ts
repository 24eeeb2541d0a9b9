import type { Page } from '@playwright/test'
import type { PageRow } from '../../../src/core/navigation/table'
import { asCustomer } from '../../../tests/fixtures'
import { examples, visit } from '../../../tests/pageExamples'
import type { Bench } from '../bench'

declare const walk: { rows: PageRow[]; toLobby(): Promise<unknown>; drawn(): Promise<true> }
declare const runningTimers: Set<number>

/** Pages that are never closed, or leave the app. */
const NOT_CLOSED = /^\/(pages\/webview|.*hookTheme|.*[lL]ogin|.*welcome)/

/**
 * Memory leaks of pages. The first round loads code and styles, which stay; everything that the second one
 * adds has leaked.
 */
export default ({ backendOfTests: { url, chain }, onPhone }: Bench) =>
  onPhone(
    async page => {
      await asCustomer(page.context())
      await page.addInitScript(countTimers)
      await page.goto(`${url}/tests/pages/index.html#/lobby`)
      await page.waitForFunction(() => document.title === 'Lobby')
      const rows = await page.evaluate(() => walk.rows)
      const addresses = rows
        .filter(row => !row.tab && !NOT_CLOSED.test(row.page))
        .map(({ page, routes }) => examples[routes?.[0].name ?? page] ?? page)
        .filter(example => typeof example === 'string')

      async function round() {
        for (const address of addresses) {
          await visit(address, page, chain)
          await page.waitForTimeout(100)
          await page.evaluate(() => walk.drawn())
          await page.waitForTimeout(300)
          await page.evaluate(() => walk.toLobby())
        }
        return remaining(page)
      }
      const [before, after] = [await round(), await round()]
      return Object.fromEntries(
        (['nodes', 'listeners', 'timers'] as const).map(kind => [
          `${addresses.length} pages opened and left, ${kind} that remain`,
          `${after[kind] - before[kind]} (from ${before[kind]} to ${after[kind]})`,
        ]),
      )
    },
    { slowdown: 1 },
  )

async function remaining(page: Page) {
  // wait for toasts and analytics to finish
  await page.waitForTimeout(5000)
  const session = await page.context().newCDPSession(page)
  // each pass can release objects for the next one
  for (let pass = 0; pass < 3; pass++) await session.send('HeapProfiler.collectGarbage')
  const { nodes, jsEventListeners: listeners } = await session.send('Memory.getDOMCounters')
  return { nodes, listeners, timers: await page.evaluate(() => runningTimers.size) }
}

function countTimers() {
  const running = new Set<number>()
  const { setTimeout, setInterval, clearTimeout } = window
  const started = (id: number) => (running.add(id), id)
  const stop = (id: number) => (running.delete(id), clearTimeout(id))
  Object.assign(window, {
    runningTimers: running,
    setInterval: (run: () => void, time: number) => started(setInterval(run, time)),
    setTimeout(run: () => void, time?: number) {
      const id: number = setTimeout(() => (running.delete(id), run()), time)
      return started(id)
    },
    clearTimeout: stop,
    clearInterval: stop,
  })
}
