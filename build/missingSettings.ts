import { readFileSync } from 'node:fs'
import { loadEnv, type Plugin } from 'vite'

type Env = Partial<Record<string, string>>

export const EXAMPLE = readFileSync(new URL('../.env.example', import.meta.url), 'utf8')
/** The settings that are not commented out in the example. */
export const NEEDED = EXAMPLE.match(/^\w+(?==)/gm)!

/** Empty for a build that only uses the stand-in. */
export const missingIn = (env: Env) =>
  env.VITE_MAIN_GATEWAYS || env.VITE_BUSINESS_GATEWAY ? NEEDED.filter(name => !env[name]) : []

/** Warns when a build has a real gateway but still uses the stand-in for something else. */
export const missingSettings = (): Plugin => ({
  name: 'missing-settings',
  configResolved({ mode, envDir, logger }) {
    const missing = missingIn(loadEnv(mode, envDir, ['VITE_', 'SHELL_']))
    if (missing.length)
      logger.warnOnce(
        `A real gateway is set, but these settings are not (see .env.example):\n  ${missing.join('\n  ')}`,
      )
  },
})
