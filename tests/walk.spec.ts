import { writeFile } from 'node:fs/promises'
import { asCustomer, expect, HANGZHOU, open, remember, test } from './fixtures'
import { createDice } from './walk/dice'
import { ERRANDS, linksInto, type Row, TABS } from './walk/starts'
import { createWalker } from './walk/walker'
import { createWitness } from './walk/witness'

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
      const links = linksInto(await page.evaluate(() => walk.rows), backend.chain)
      const witness = await createWitness(page, backend, seed)
      const stroll = await createWalker(page, witness, seed)
      const dice = createDice(seed)
      const { tally } = witness

      try {
        // every customer's walk includes at least one order
        while (isCustomer && !tally.orders && !tally.faults.size) await stroll(ERRANDS[0], 10)
        await stroll({ address: '/home/orderList' }, 12)
        while (tally.steps < STEPS) {
          if (dice.chance(isCustomer ? 0.15 : 0.03)) await stroll(dice.pick(ERRANDS), 12)
          else if (!links.length || dice.chance(0.2)) await stroll(dice.pick(TABS), 15)
          else await stroll(links.splice(links.indexOf(dice.pick(links)), 1)[0], 7)
        }
      } catch (failure) {
        witness.complain(`a walk that broke off: ${(failure as Error).stack}`)
      }

      await writeFile(test.info().outputPath('steps.txt'), `${tally.diary.join('\n')}\n`)
      await writeFile(test.info().outputPath('pages.txt'), `${[...tally.pages].join('\n')}\n`)
      console.log(`seed ${seed}: ${tally.steps} steps, ${tally.pages.size} pages, ${tally.orders} orders`)
      expect(tally.faults.size, [...tally.faults.values()].join('\n\n')).toBe(0)
    })
