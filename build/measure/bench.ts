import { chromium, type Page } from '@playwright/test'
import { startBackend } from '../../backend/server'
import { chromiumFlags, chromiumPath } from '../chromium.js'

/** How much slower the phone's processor is. */
const SLOWDOWN = 4
/** Latency 150 ms, 1.6 Mbit/s down, 750 kbit/s up. */
const SLOW_NETWORK = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 93_750 }

export const TEST_BUILD = 'dist-test'

interface PhoneOptions {
  slowNetwork?: boolean
  slowdown?: number
  /** Starts with 杭州 as the chosen city. */
  inCity?: boolean
}

/** A browser and new back ends for each area. */
export async function openBench() {
  const backend = await startBackend({ app: 'dist-stand-in' })
  const backendOfTests = await startBackend({ app: TEST_BUILD })
  backend.pictures.asFiles = backendOfTests.pictures.asFiles = true
  const browser = await chromium.launch({
    executablePath: chromiumPath(),
    // makes stack traces cheap, since Playwright records one for each request
    args: [...chromiumFlags, '--js-flags=--no-enable-lazy-source-positions'],
  })

  /** Runs `use` on a slow phone with an empty cache. */
  async function onPhone<T>(
    use: (page: Page) => Promise<T>,
    { slowNetwork, inCity, slowdown = SLOWDOWN }: PhoneOptions = {},
  ) {
    const context = await browser.newContext({ viewport: { width: 375, height: 740 }, deviceScaleFactor: 2 })
    // the TypeScript runner adds this helper to functions, including those that run in the page
    await context.addInitScript('globalThis.__name = value => value')
    if (inCity) await context.addInitScript(chooseCity)
    const page = await context.newPage()
    const session = await context.newCDPSession(page)
    await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
    if (slowNetwork) {
      await session.send('Network.enable')
      await session.send('Network.emulateNetworkConditions', SLOW_NETWORK)
    }
    return use(page).finally(() => context.close())
  }

  return {
    /** With the production build. */
    backend,
    /** With the gallery and the tests' own pages. */
    backendOfTests,
    onPhone,
    close: async () => void (await Promise.all([browser.close(), backend.stop(), backendOfTests.stop()])),
  }
}

function chooseCity() {
  const value = JSON.stringify({ code: '330100000', name: '杭州' })
  localStorage.setItem('storageCity', JSON.stringify({ expireTimeStamp: 0, value, stringified: '1' }))
}

export type Bench = Awaited<ReturnType<typeof openBench>>

/** The default export of a file in `areas/`. Returns results by name. */
export type Area = (bench: Bench) => Promise<Record<string, string>>
