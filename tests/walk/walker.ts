import type { Page } from '@playwright/test'
import { countBy } from 'es-toolkit'
import { PASSWORD, SMS_CODE } from '../../backend/data/customers'
import { follow, twoColourPhoto } from '../accountSteps'
import { expect, open } from '../fixtures'
import { createRandom } from './random'
import { ignoreClosedPage, type Recorder } from './recorder'
import { aimAt, findTargets, type Target } from './screen'
import { BOOKING_BUTTONS, SLOT, type Start } from './starts'

/** Longer than the app waits for a reply. */
const TIME_OUT = 21_000

const TAP_ODDS = { once: 16, twice: 3, 'and go back at once': 1 }
type TapKind = keyof typeof TAP_ODDS
const TAP_KINDS = Object.keys(TAP_ODDS) as TapKind[]

const ANSWERS: [RegExp, string[]][] = [
  [/验证码/, [SMS_CODE, SMS_CODE, '000000']],
  [/手机|电话/, ['13800000001', '13900000077', '138']],
  [/密码/, [PASSWORD, 'x']],
  [/邮箱/, ['xiaoman@example.com', '@']],
  [/兑换码/, ['QINGHE30', 'NEWFACE', 'OLDCARD', '?']],
  [/./, ['形象照', '林小满', '12', '', ' ', '<b>%&#/?', '很长的一句话'.repeat(30)]],
]

/** Taps at random. `recorder` checks the screen after each step. */
export async function createWalker(page: Page, recorder: Recorder, seed: string) {
  const { network, log } = recorder
  let walks = 0
  let stepsOfWalk = 0
  let random = createRandom(seed)
  const tapped = new Map<string, number>()
  let isNetworkGood = false

  const photo = await twoColourPhoto(page)
  page.on('filechooser', chooser => chooser.setFiles(photo).catch(ignoreClosedPage))
  page.on('popup', other => other.close())

  const skip = (time: number) => page.clock.fastForward(time).catch(ignoreClosedPage)
  const reload = () => page.reload({ waitUntil: 'domcontentloaded' }).catch(ignoreClosedPage)
  const goBack = () => page.evaluate(() => history.back()).catch(ignoreClosedPage)

  async function step(what: string, act: () => Promise<unknown>) {
    recorder.beginStep(what)
    // a new generator for each step, so that a difference in timing only affects the current part
    const name = `${seed} ${walks} ${++stepsOfWalk}`
    random = createRandom(name)
    network.setFailures(isNetworkGood ? '' : name, random.chance(0.2) ? 0.4 : 0)
    await act()
    await recorder.look()
  }

  const keyOf = ({ name }: Target) => `${log.place} ${name.replace(/\d+/g, '0')}`

  /** Prefers new targets, and counts a long list hardly more than a single button. */
  function choose(targets: Target[], isBooking: boolean) {
    const alike = countBy(targets, ({ kind }) => kind)
    const target = random.pick(targets, target => {
      const weight = alike[target.kind] ** -0.7 * (target.isMain || target.isField ? 3 : 1)
      if (isBooking && BOOKING_BUTTONS.test(target.name)) return 6 * weight
      return weight / (1 + (tapped.get(keyOf(target)) ?? 0)) ** 2
    })
    tapped.set(keyOf(target), (tapped.get(keyOf(target)) ?? 0) + 1)
    return target
  }

  function tap({ index, name }: Target, kind: TapKind) {
    return step(`tap "${name}" ${kind} on ${log.place}`, async () => {
      const position = await page.evaluate(aimAt, index).catch(ignoreClosedPage)
      if (position) recorder.expectTap()
      if (position) await page.mouse.click(position.x, position.y, { clickCount: kind === 'twice' ? 2 : 1 })
      if (kind === 'and go back at once') await goBack()
    })
  }

  async function fill({ index, name }: Target) {
    const text = random.pick(ANSWERS.find(([asked]) => asked.test(name))![1])
    const enters = random.chance(0.3)
    await step(`type "${text.slice(0, 20)}" into "${name}" on ${log.place}`, async () => {
      await page.evaluate(at => window.walkTargets?.[at].focus(), index).catch(ignoreClosedPage)
      await page.keyboard.press('ControlOrMeta+A')
      await (text ? page.keyboard.insertText(text) : page.keyboard.press('Delete'))
      if (enters) await page.keyboard.press('Enter')
      // codes and search terms are sent after a pause
      await skip(600)
    })
  }

  const targetsNow = async () => (await page.evaluate(findTargets).catch(ignoreClosedPage)) ?? []

  /** False when there is nothing left to do. */
  async function move(isBooking: boolean) {
    const targets = await targetsNow()
    const isExplored = targets.every(target => tapped.has(keyOf(target))) && !(isBooking && targets.length)
    const isFirstPage = await page.evaluate(() => history.state?.depth < 1).catch(ignoreClosedPage)

    const isInLayer = targets.some(target => target.isInLayer)
    const isOffline = network.isOffline()

    if (network.isHanging() && random.chance(0.5)) await endHanging()
    else if (random.chance(isOffline ? 0.3 : 0.04)) await (isOffline ? goOnline() : goOffline())
    else if (!isOffline && random.chance(0.04)) await step('reload', reload)
    else if (isExplored && isFirstPage && !network.isHanging()) return false
    else if (!targets.length || random.chance(isFirstPage ? 0.01 : isExplored ? 0.6 : isInLayer ? 0.3 : 0.15))
      await step('go back', goBack)
    else if (random.chance(0.03))
      await step(`tap near the top of ${log.place}`, () => page.mouse.click(187, 60))
    else {
      const target = choose(targets, isBooking)
      const kind = random.pick(TAP_KINDS, kind => TAP_ODDS[kind])
      await (target.isField ? fill(target) : tap(target, SLOT.test(target.name) ? 'twice' : kind))
    }
    // going back from the first page leaves the app
    return !page.url().endsWith('/stand-in/')
  }

  function endHanging() {
    const timesOut = random.chance(0.4)
    return step(timesOut ? 'pending calls time out' : 'pending calls arrive', async () => {
      network.setFailures('', 0)
      if (timesOut) await skip(TIME_OUT)
      network.release()
    })
  }

  const goOffline = () => step('go offline', () => network.setOffline(true))
  const goOnline = () =>
    step('go online', async () => {
      await network.setOffline(false)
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

  async function walkFrom({ address, firstTaps }: Start, steps: number) {
    random = createRandom(seed, ++walks)
    stepsOfWalk = 0
    const byLink =
      !log.needsRestart && !firstTaps && page.url().includes('/tests/pages/') && random.chance(0.5)
    log.needsRestart = false
    isNetworkGood = !!firstTaps
    await step(`${byLink ? 'follow a link to' : 'start at'} ${address}`, () =>
      byLink ? follow(page, address).catch(ignoreClosedPage) : startAt(address),
    )
    for (const name of firstTaps ?? []) {
      const fitting = (await targetsNow()).filter(target => name.test(target.name))
      // the first tap marks a slot, the second one books it
      if (fitting.length) await tap(random.pick(fitting), name === SLOT ? 'twice' : 'once')
    }
    isNetworkGood = false
    for (let taken = 0; taken < steps && !log.needsRestart; taken++) if (!(await move(!!firstTaps))) break
    if (network.isOffline()) await goOnline()
    if (network.isHanging()) await endHanging()
  }

  return walkFrom
}
