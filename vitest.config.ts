import { defineConfig } from 'vitest/config'
import { forgetSettings } from './build/forgetSettings.ts'

forgetSettings()

export default defineConfig({
  // `.env.local` is for real deployments
  envDir: false,
  resolve: { alias: { '@': new URL('src', import.meta.url).pathname } },
  test: {
    include: ['{src,backend,build,shell}/**/*.test.ts'],
    environment: 'happy-dom',
    // for a busy machine
    testTimeout: 60_000,
    // hides the errors that tests expect
    silent: 'passed-only',
  },
})
