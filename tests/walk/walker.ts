import type { Page } from '@playwright/test'
import { countBy } from 'es-toolkit'
import { PASSWORD, SMS_CODE } from '../../backend/data/customers'
import { follow, twoColourPhoto } from '../accountSteps'
import { expect, open } from '../fixtures'
import { createDice } from './dice'
import { aimAt, findTargets, type Target } from './screen'
import { SLOT, type Start, TOWARDS_PAYING } from './starts'
import { unlessGone, type Witness } from './witness'

/** Longer than the app waits for a reply. */
const TIME_OUT = 21_000

const ODDS = { once: 16, twice: 3, 'and go back at once': 1 }
type Manner = keyof typeof ODDS
const MANNERS = Object.keys(ODDS) as Manner[]

const ANSWERS: [RegExp, string[]][] = [
  [/验证码/, [SMS_CODE, SMS_CODE, '000000']],
  [/手机|电话/, ['13800000001', '13900000077', '138']],
  [/密码/, [PASSWORD, 'x']],
  [/邮箱/, ['xiaoman@example.com', '@']],
  [/兑换码/, ['QINGHE30', 'NEWFACE', 'OLDCARD', '?']],
  [/./, ['形象照', '林小满', '12', '', ' ', '<b>%&#/?', '很长的一句话'.repeat(30)]],
]

/** Taps at random. `witness` checks the screen after each step. */
export async function createWalker(page: Page, witness: Witness, seed: string) {
  const { network, tally } = witness
  let strolls = 0
  let stepsOfStroll = 0
  let dice = createDice(seed)
  const tapped = new Map<string, number>()
  let isCalm = false

  const photo = await twoColourPhoto(page)
  page.on('filechooser', chooser => chooser.setFiles(photo).catch(unlessGone))
  page.on('popup', other => other.close())

  const skip = (time: number) => page.clock.fastForward(time).catch(unlessGone)
  const reload = () => page.reload({ waitUntil: 'domcontentloaded' }).catch(unlessGone)
  const goBack = () => page.evaluate(() => history.back()).catch(unlessGone)

  async function step(what: string, act: () => Promise<unknown>) {
    witness.beginStep(what)
    // a new generator for each step, so that a difference in timing only affects the current part
    const name = `${seed} ${strolls} ${++stepsOfStroll}`
    dice = createDice(name)
    network.setWeather(isCalm ? '' : name, dice.chance(0.2) ? 0.4 : 0)
    await act()
    await witness.look()
  }

  const keyOf = ({ name }: Target) => `${tally.place} ${name.replace(/\d+/g, '0')}`

  /** Prefers new targets, and counts a long list hardly more than a single button. */
  function choose(targets: Target[], isErrand: boolean) {
    const alike = countBy(targets, ({ kind }) => kind)
    const target = dice.pick(targets, target => {
      const weight = alike[target.kind] ** -0.7 * (target.isMain || target.isField ? 3 : 1)
      if (isErrand && TOWARDS_PAYING.test(target.name)) return 6 * weight
      return weight / (1 + (tapped.get(keyOf(target)) ?? 0)) ** 2
    })
    tapped.set(keyOf(target), (tapped.get(keyOf(target)) ?? 0) + 1)
    return target
  }

  function tap({ index, name }: Target, manner: Manner) {
    return step(`tap "${name}" ${manner} on ${tally.place}`, async () => {
      const spot = await page.evaluate(aimAt, index).catch(unlessGone)
      if (spot) witness.expectTap()
      if (spot) await page.mouse.click(spot.x, spot.y, { clickCount: manner === 'twice' ? 2 : 1 })
      if (manner === 'and go back at once') await goBack()
    })
  }

  async function fill({ index, name }: Target) {
    const text = dice.pick(ANSWERS.find(([asked]) => asked.test(name))![1])
    const enters = dice.chance(0.3)
    await step(`type "${text.slice(0, 20)}" into "${name}" on ${tally.place}`, async () => {
      await page.evaluate(at => window.walkTargets?.[at].focus(), index).catch(unlessGone)
      await page.keyboard.press('ControlOrMeta+A')
      await (text ? page.keyboard.insertText(text) : page.keyboard.press('Delete'))
      if (enters) await page.keyboard.press('Enter')
      // codes and search terms are sent after a pause
      await skip(600)
    })
  }

  const targetsNow = async () => (await page.evaluate(findTargets).catch(unlessGone)) ?? []

  /** False when there is nothing left to do. */
  async function move(isErrand: boolean) {
    const targets = await targetsNow()
    const isSpent = targets.every(target => tapped.has(keyOf(target))) && !(isErrand && targets.length)
    const isFirstPage = await page.evaluate(() => history.state?.depth < 1).catch(unlessGone)

    const isInLayer = targets.some(target => target.isInLayer)
    const isGone = network.isGone()

    if (network.hangs() && dice.chance(0.5)) await endHanging()
    else if (dice.chance(isGone ? 0.3 : 0.04)) await (isGone ? findNetwork() : loseNetwork())
    else if (!isGone && dice.chance(0.04)) await step('reload', reload)
    else if (isSpent && isFirstPage && !network.hangs()) return false
    else if (!targets.length || dice.chance(isFirstPage ? 0.01 : isSpent ? 0.6 : isInLayer ? 0.3 : 0.15))
      await step('go back', goBack)
    else if (dice.chance(0.03))
      await step(`tap near the top of ${tally.place}`, () => page.mouse.click(187, 60))
    else {
      const target = choose(targets, isErrand)
      const manner = dice.pick(MANNERS, manner => ODDS[manner])
      await (target.isField ? fill(target) : tap(target, SLOT.test(target.name) ? 'twice' : manner))
    }
    // going back from the first page leaves the app
    return !page.url().endsWith('/stand-in/')
  }

  function endHanging() {
    const timesOut = dice.chance(0.4)
    return step(timesOut ? 'what hangs times out' : 'what hangs arrives', async () => {
      network.setWeather('', 0)
      if (timesOut) await skip(TIME_OUT)
      network.release()
    })
  }

  const loseNetwork = () => step('lose the network', () => network.setGone(true))
  const findNetwork = () =>
    step('find the network', async () => {
      await network.setGone(false)
      // another site has opened meanwhile
      if (page.url().startsWith('chrome-error:')) await reload()
    })

  /** Restores the login and reloads the app. */
  async function startAt(address: string) {
    await expect(async () => {
      await page.goto('/stand-in/')
      await page.evaluate(() => localStorage.clear())
    }).toPass()
    await open(page, address)
  }

  async function stroll({ address, road }: Start, steps: number) {
    dice = createDice(seed, ++strolls)
    stepsOfStroll = 0
    const byLink = !tally.isLost && !road && page.url().includes('/tests/pages/') && dice.chance(0.5)
    tally.isLost = false
    isCalm = !!road
    await step(`${byLink ? 'follow a link to' : 'start at'} ${address}`, () =>
      byLink ? follow(page, address).catch(unlessGone) : startAt(address),
    )
    for (const name of road ?? []) {
      const fitting = (await targetsNow()).filter(target => name.test(target.name))
      // the first tap marks a slot, the second one books it
      if (fitting.length) await tap(dice.pick(fitting), name === SLOT ? 'twice' : 'once')
    }
    isCalm = false
    for (let taken = 0; taken < steps && !tally.isLost; taken++) if (!(await move(!!road))) break
    if (network.isGone()) await findNetwork()
    if (network.hangs()) await endHanging()
  }

  return stroll
}
