import { writeFile } from 'node:fs/promises'
import { asCustomer, expect, HANGZHOU, open, remember, test } from './fixtures'
import { createRandom } from './walk/random'
import { createRecorder } from './walk/recorder'
import { BOOKING_STARTS, otherStarts, type Row, TABS } from './walk/starts'
import { createWalker } from './walk/walker'

/** Steps per walk. Each seed gives one walk as a visitor and one as a customer. */
const STEPS = Number(process.env.WALK_STEPS || 100)
const SEEDS = (process.env.WALK_SEEDS || '1').split(',')

declare const walk: { rows: Row[] }

for (const number of SEEDS)
  for (const who of ['guest', 'customer'])
    test(`a ${who} taps at random on a bad network, seed ${number}`, async ({ backend, context, page }) => {
      test.setTimeout(300_000 + STEPS * 3000)
      const seed = `${number} ${who}`
      const isCustomer = who === 'customer'
      await (isCustomer ? asCustomer(context) : remember(context, { storageCity: HANGZHOU }))
      await page.clock.install()
      await open(page, '/lobby')
      const links = otherStarts(await page.evaluate(() => walk.rows), backend.chain)
      const recorder = await createRecorder(page, backend, seed)
      const walkFrom = await createWalker(page, recorder, seed)
      const random = createRandom(seed)
      const { log } = recorder

      try {
        // every customer's walk includes at least one order
        while (isCustomer && !log.orders && !log.faults.size) await walkFrom(BOOKING_STARTS[0], 10)
        await walkFrom({ address: '/home/orderList' }, 12)
        while (log.steps < STEPS) {
          if (random.chance(isCustomer ? 0.15 : 0.03)) await walkFrom(random.pick(BOOKING_STARTS), 12)
          else if (!links.length || random.chance(0.2)) await walkFrom(random.pick(TABS), 15)
          else await walkFrom(links.splice(links.indexOf(random.pick(links)), 1)[0], 7)
        }
      } catch (failure) {
        recorder.reportFault(`a walk that broke off: ${(failure as Error).stack}`)
      }

      await writeFile(test.info().outputPath('steps.txt'), `${log.diary.join('\n')}\n`)
      await writeFile(test.info().outputPath('pages.txt'), `${[...log.pages].join('\n')}\n`)
      console.log(`seed ${seed}: ${log.steps} steps, ${log.pages.size} pages, ${log.orders} orders`)
      expect(log.faults.size, [...log.faults.values()].join('\n\n')).toBe(0)
    })
