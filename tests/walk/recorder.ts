import { setTimeout as pause } from 'node:timers/promises'
import type { Page } from '@playwright/test'
import { areas } from '../../backend/areas'
import type { Backend } from '../../backend/server'
import { CREATE } from '../checkout'
import { test } from '../fixtures'
import { roughNetwork } from './network'
import { inspect, prepare } from './screen'

/** How long a screen may take to settle on a busy machine, in ms. */
const TIMEOUT = 30_000
const LINES_IN_REPORT = 30
const OVERLAY_STAYS = 'an overlay that stays'

/** The first call of each booking: the check of a selection, or an employee's booking. */
const FIRST_CALLS = ['POST /bsc-guide/reservation/check', 'GET /project_crm/mobile/activityRule/getRule']

export type Recorder = Awaited<ReturnType<typeof createRecorder>>

/** Records all steps, and reports each error with the steps before it. */
export async function createRecorder(page: Page, backend: Backend, seed: string) {
  const log = {
    diary: [] as string[],
    steps: 0,
    orders: 0,
    place: '',
    pages: new Set<string>(),
    faults: new Map<string, string>(),
    /** After an error, and before the first part, the app must be reloaded. */
    needsRestart: true,
  }
  const network = roughNetwork(page, backend, line => log.diary.push(`      ${line}`))

  function reportFault(fault: string) {
    const lastSteps = log.diary.slice(-LINES_IN_REPORT).join('\n')
    if (!log.faults.has(fault))
      log.faults.set(fault, `${fault}\n  with the seed "${seed}" at ${page.url()}, after\n${lastSteps}`)
    log.needsRestart = true
  }

  page.on('pageerror', error => reportFault(`an error: ${error.stack || error}`))
  page.on('console', line => {
    if (line.type() === 'error' && line.args().length) reportFault(`an error: ${line.text()}`)
  })

  let isOrdered = false
  backend.onRequest(({ call }) => (isOrdered &&= !FIRST_CALLS.includes(call)))
  backend.answer(CREATE, call => {
    // a second order is an error even when refused, since the first one has taken the last place or the
    // coupon
    if (isOrdered) reportFault('a second order for the same booking')
    const reply = areas[CREATE](call)
    isOrdered = true
    log.orders++
    return reply
  })

  // counts taps without effect, because a walk with lost taps would find no errors
  let lostTaps = 0
  const expectTap = () => ++lostTaps > 5 && reportFault('taps without effect')

  await page.exposeFunction('onTap', () => void (lostTaps = 0))
  await page.exposeFunction('onPageOpened', (path: string) => void log.pages.add((log.place = path)))
  await page.addInitScript(prepare)

  function reasonToWait(screen: Awaited<ReturnType<typeof inspect>>) {
    if (!screen.isApp) return
    if (screen.hasToast || screen.isMoving) return OVERLAY_STAYS
    if (network.isHanging() || network.isOffline()) return
    if (screen.isCovered) return OVERLAY_STAYS
    if (screen.isWaiting) return 'a spinner that stays'
    if (screen.isEmpty) return 'an empty screen'
    if (screen.hasBrokenPicture) return 'a picture that stays broken'
  }

  /** Waits until the screen has settled. Reports an error if it never does. */
  async function untilSettled() {
    const end = Date.now() + TIMEOUT
    for (;;) {
      const isOverdue = Date.now() > end
      const wasIdle = network.isIdle()
      const screen = await page.evaluate(inspect).catch(ignoreClosedPage)
      if (screen?.isApp && screen.nonsense)
        return reportFault(`an invalid text on the screen: ${screen.nonsense}`)
      const reason = screen && wasIdle && network.isIdle() ? reasonToWait(screen) : 'calls that never end'
      if (!reason) return
      if (isOverdue) return reportFault(`${reason} on ${log.place}`)
      if (screen?.hasToast || reason === OVERLAY_STAYS)
        await page.clock.fastForward(1000).catch(ignoreClosedPage)
      else await pause(20)
    }
  }

  async function look() {
    await untilSettled()
    if (log.needsRestart) await page.screenshot({ path: test.info().outputPath(`step-${log.steps}.png`) })
  }

  function beginStep(what: string) {
    log.diary.push(`${String(++log.steps).padStart(5)} ${what}`)
    // the customer's answer to the question whether to order again
    if (what.includes('再预约一次')) isOrdered = false
  }

  return { log, network, beginStep, expectTap, look, reportFault }
}

/** Ignores errors of a document that was closed meanwhile. */
export function ignoreClosedPage(failure: Error): undefined {
  if (!/context was destroyed|navigat|detached|ERR_|not attached/i.test(failure.message)) throw failure
}
