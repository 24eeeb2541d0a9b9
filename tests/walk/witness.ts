import { setTimeout as pause } from 'node:timers/promises'
import type { Page } from '@playwright/test'
import { areas } from '../../backend/areas'
import type { Backend } from '../../backend/server'
import { CREATE } from '../checkout'
import { test } from '../fixtures'
import { roughNetwork } from './network'
import { inspect, prepare } from './screen'

/** How long a screen may take to settle on a busy machine, in ms. */
const PATIENCE = 30_000
const LINES_IN_REPORT = 30

/** The first call of each booking: the check of a selection, or an employee's booking. */
const BEGINNINGS = ['POST /bsc-guide/reservation/check', 'GET /project_crm/mobile/activityRule/getRule']

export type Witness = Awaited<ReturnType<typeof createWitness>>

/** Records all steps, and reports each error with the steps before it. */
export async function createWitness(page: Page, backend: Backend, seed: string) {
  const tally = {
    diary: [] as string[],
    steps: 0,
    orders: 0,
    place: '',
    pages: new Set<string>(),
    faults: new Map<string, string>(),
    /** After an error, and before the first part, the app must be reloaded. */
    isLost: true,
  }
  const network = roughNetwork(page, backend, line => tally.diary.push(`      ${line}`))

  function complain(fault: string) {
    const lastSteps = tally.diary.slice(-LINES_IN_REPORT).join('\n')
    if (!tally.faults.has(fault))
      tally.faults.set(fault, `${fault}\n  with the seed "${seed}" at ${page.url()}, after\n${lastSteps}`)
    tally.isLost = true
  }

  page.on('pageerror', error => complain(`an error: ${error.stack || error}`))
  page.on('console', line => {
    if (line.type() === 'error' && line.args().length) complain(`an error: ${line.text()}`)
  })

  let isOrdered = false
  backend.onRequest(({ call }) => (isOrdered &&= !BEGINNINGS.includes(call)))
  backend.answer(CREATE, call => {
    // a second order is an error even when refused, since the first one has taken the last place or the
    // coupon
    if (isOrdered) complain('a second order for one booking')
    const reply = areas[CREATE](call)
    isOrdered = true
    tally.orders++
    return reply
  })

  // counts taps without effect, because a walk with lost taps would find no errors
  let unheardTaps = 0
  const expectTap = () => ++unheardTaps > 5 && complain('taps that reach no page')

  await page.exposeFunction('onTap', () => void (unheardTaps = 0))
  await page.exposeFunction('onPageOpened', (path: string) => void tally.pages.add((tally.place = path)))
  await page.addInitScript(prepare)

  function unrestOf(screen: Awaited<ReturnType<typeof inspect>>) {
    if (!screen.isApp) return
    if (screen.hasToast || screen.isMoving) return 'an overlay that stays'
    if (network.hangs() || network.isGone()) return
    if (screen.isCovered) return 'an overlay that stays'
    if (screen.isWaiting) return 'a spinner that stays'
    if (screen.isEmpty) return 'an empty screen'
    if (screen.hasBrokenPicture) return 'a picture that stays broken'
  }

  /** Waits until the screen has settled. Reports an error if it never does. */
  async function awaitRest() {
    const end = Date.now() + PATIENCE
    for (;;) {
      const isOverdue = Date.now() > end
      const wasQuiet = network.isQuiet()
      const screen = await page.evaluate(inspect).catch(unlessGone)
      if (screen?.isApp && screen.nonsense) return complain(`nonsense on the screen: ${screen.nonsense}`)
      const unrest = screen && wasQuiet && network.isQuiet() ? unrestOf(screen) : 'calls that never end'
      if (!unrest) return
      if (isOverdue) return complain(`${unrest} on ${tally.place}`)
      if (screen?.hasToast) await page.clock.fastForward(1000).catch(unlessGone)
      else await pause(20)
    }
  }

  async function look() {
    await awaitRest()
    if (tally.isLost) await page.screenshot({ path: test.info().outputPath(`step-${tally.steps}.png`) })
  }

  const beginStep = (what: string) => void tally.diary.push(`${String(++tally.steps).padStart(5)} ${what}`)

  return { tally, network, beginStep, expectTap, look, complain }
}

/** Ignores errors of a document that was closed meanwhile. */
export function unlessGone(failure: Error): undefined {
  if (!/context was destroyed|navigat|detached|ERR_|not attached/i.test(failure.message)) throw failure
}
