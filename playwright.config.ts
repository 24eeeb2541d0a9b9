import { defineConfig, devices } from '@playwright/test'
import { chromiumFlags, chromiumPath } from './build/chromium.js'

// The back end writes its times as local ones, and the app reads them so.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  workers: '75%',
  forbidOnly: !!process.env.CI,
  reporter: 'list',
  // patient enough for a busy machine; a test that passes only at a second try has found something
  timeout: 60_000,
  expect: { timeout: 15_000 },
  retries: 0,
  use: {
    ...devices['iPhone 13'],
    browserName: 'chromium',
    viewport: { width: 375, height: 740 },
    locale: 'zh-CN',
    timezoneId: process.env.TZ,
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: chromiumPath(), args: chromiumFlags },
  },
})
