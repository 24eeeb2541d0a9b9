import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'
import { forgetSettings } from './build/forgetSettings.ts'

forgetSettings()
// a container may set another value
process.env.NODE_ENV = 'test'

/** Since version 25, Node has its own `localStorage`, which would hide that of happy-dom. */
const noStorage = '--no-experimental-webstorage'

export default defineConfig({
  // `.env.local` is for real deployments
  envDir: false,
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  test: {
    include: ['{src,backend,build,shell}/**/*.test.ts'],
    environment: 'happy-dom',
    execArgv: process.allowedNodeEnvironmentFlags.has(noStorage) ? [noStorage] : [],
    // for a busy machine
    testTimeout: 60_000,
    // hides the errors that tests expect
    silent: 'passed-only',
  },
})
