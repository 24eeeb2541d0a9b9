import { chromium, type Page } from '@playwright/test'
import { startBackend } from '../../backend/server'
import { chromiumFlags, chromiumPath } from '../chromium.js'

/** The phone's processor is so many times slower than this machine's. */
const SLOWDOWN = 4
/** 150 ms there and back, 1.6 Mbit/s down and 750 kbit/s up. */
const SLOW_NETWORK = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 93_750 }

export const TEST_BUILD = 'dist-test'

interface PhoneOptions {
  slowNetwork?: boolean
  slowdown?: number
  /** The customer has chosen 杭州 before. */
  inCity?: boolean
}

/** What an area measures with: a browser, and back ends that no other area has changed. */
export async function openBench() {
  const backend = await startBackend()
  const backendOfTests = await startBackend({ app: TEST_BUILD })
  backend.pictures.asFiles = backendOfTests.pictures.asFiles = true
  const browser = await chromium.launch({
    executablePath: chromiumPath(),
    // whoever drives the browser notes where each request came from: cheap only when the places are at hand
    args: [...chromiumFlags, '--js-flags=--no-enable-lazy-source-positions'],
  })

  /** Lends `use` a slow phone that has never seen the app. */
  async function onPhone<T>(
    use: (page: Page) => Promise<T>,
    { slowNetwork, inCity, slowdown = SLOWDOWN }: PhoneOptions = {},
  ) {
    const context = await browser.newContext({ viewport: { width: 375, height: 740 }, deviceScaleFactor: 2 })
    // the TypeScript runner wraps every function in this, also those that are sent to the page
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
    /** Serves the app as it ships. */
    backend,
    /** Serves the gallery and the tests' own pages. */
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

/** The default export of a file in `areas/`: what it measured, and the results. */
export type Area = (bench: Bench) => Promise<Record<string, string>>
