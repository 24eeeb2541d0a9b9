import { availableParallelism } from 'node:os'
import { defineConfig, devices } from '@playwright/test'
import { chromiumFlags, chromiumPath } from './build/chromium.js'
import { forgetSettings } from './build/forgetSettings.ts'

// the stand-in reads some of them
forgetSettings()

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  // "75%" would count cores that a container may not use
  workers: Math.max(1, Math.floor(availableParallelism() * 0.75)),
  forbidOnly: !!process.env.CI,
  reporter: 'list',
  // Long timeouts for a busy machine, but no retries: a test that sometimes fails has found an error.
  timeout: 120_000,
  expect: { timeout: 15_000 },
  retries: 0,
  use: {
    ...devices['iPhone 13'],
    browserName: 'chromium',
    viewport: { width: 375, height: 740 },
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: chromiumPath(), args: chromiumFlags },
  },
  // tests that depend on the time run again in another time zone
  projects: [{ name: 'at home' }, { name: 'in Tokyo', grep: /@tokyo/, use: { timezoneId: 'Asia/Tokyo' } }],
})
