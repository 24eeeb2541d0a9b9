import { readFileSync } from 'node:fs'
import { loadEnv, type Plugin } from 'vite'

type Env = Partial<Record<string, string>>

export const EXAMPLE = readFileSync(new URL('../.env.example', import.meta.url), 'utf8')
/** Those that the example does not comment out. */
export const NEEDED = EXAMPLE.match(/^\w+(?==)/gm)!

/** None for a build that talks to the stand-in alone. */
export const missingIn = (env: Env) =>
  env.VITE_MAIN_GATEWAYS || env.VITE_BUSINESS_GATEWAY ? NEEDED.filter(name => !env[name]) : []

/** Warns of a build that has a real gateway, and still something of the stand-in. */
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
