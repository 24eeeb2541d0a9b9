import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { loadEnv, type Plugin } from 'vite'

type Env = Partial<Record<string, string>>

export const EXAMPLE = readFileSync(new URL('../.env.example', import.meta.url), 'utf8')
/** The settings that are not commented out in the example. */
export const NEEDED = EXAMPLE.match(/^\w+(?==)/gm)!

/** Empty for a build that only uses the stand-in. */
export const missingIn = (env: Env) =>
  env.VITE_MAIN_GATEWAYS || env.VITE_BUSINESS_GATEWAY ? NEEDED.filter(name => !env[name]) : []

const ADDRESS =
  /_(AGREEMENT|CASHIER|COLLECTOR|FILE|GATEWAYS?|HOST|INFORMATION|MONITOR|PACKAGES|PAGE|PICTURE|POLICY|ROOT|SCRIPTS?|SERVICE|SITES?|STYLES|URL|WATERMARK(_GOLD)?)$/
const LIST = /_(GATEWAYS|HOSTS|SCRIPTS|SITES)$/

/** What values have to look like. With others, the app would fail only when a customer needs them. */
const FORMS: [names: RegExp, form: RegExp, rule: string][] = [
  [ADDRESS, /^(https?:\/)?\/[^/\s]+/, 'has to begin with "https://"'],
  [/_COLLECTOR$/, /[^/]\/[^/]/, 'needs the path, too, such as "/sa?project=default"'],
  [/_MAP_(SERVICE|PICTURE)$/, /{longitude}/, 'needs "{longitude}" and "{latitude}"'],
  [/_URL_SCHEME_PAGE$/, /#\/wxUrlScheme$/, 'has to end in "#/wxUrlScheme"'],
  [/_ACCOUNT_ID$/, /^gh_/, 'has to begin with "gh_"'],
]

/** A line for each value that cannot work. */
export function malformedIn(env: Env) {
  const wrong = Object.entries(env).flatMap(([name, value = '']) => {
    // a build server can have variables of other apps
    if (!EXAMPLE.includes(`${name}=`)) return []
    const entries = LIST.test(name) ? value.split(/[\s,，]+/) : [value]
    const rules = FORMS.filter(
      ([names, form]) => names.test(name) && entries.some(one => one && !form.test(one)),
    )
    return rules.map(([, , rule]) => `${name} ${rule}: ${value}`)
  })
  const folder = (address?: string) => address?.replace(/\/*(#.*)?$/, '')
  for (const name of ['VITE_ALIPAY_CASHIER', 'VITE_URL_SCHEME_PAGE'])
    if (env.VITE_MOBILE_SITE && folder(env[name]) === folder(env.VITE_MOBILE_SITE))
      wrong.push(`${name} needs another address than this app, which does not have that page`)
  // payments and ratings need the login token
  for (const name of ['VITE_URL_SCHEME_PAGE', 'VITE_MOBILE_SITE']) {
    const host = env[name]?.match(/^https?:\/\/([^/:]+)/)?.[1]
    if (host && env.VITE_OWN_HOSTS && !env.VITE_OWN_HOSTS.split(/[\s,，:/]+/).includes(host))
      wrong.push(`VITE_OWN_HOSTS needs ${host}, the host of ${name}`)
  }
  return wrong
}

const AGREEMENTS = fileURLToPath(new URL('../src/studio/agreement/texts/', import.meta.url))

/** Agreements whose text is still the one that this repository came with. */
const sampleAgreements = () =>
  readdirSync(AGREEMENTS, { recursive: true, encoding: 'utf8' })
    .filter(name => name.endsWith('.html') && readFileSync(AGREEMENTS + name, 'utf8').includes('示例文本'))
    .map(name => `src/studio/agreement/texts/${name}`)

/**
 * Refuses settings that cannot work. Warns when a build has a real gateway but still uses the stand-in for something
 * else.
 */
export const missingSettings = (): Plugin => ({
  name: 'missing-settings',
  configResolved({ mode, envDir, logger, build }) {
    const env = loadEnv(mode, envDir, ['VITE_', 'SHELL_'])
    const wrong = malformedIn(env)
    if (wrong.length)
      throw new Error(`Some settings cannot work (see .env.example):\n  ${wrong.join('\n  ')}`)

    // the shell's pages are built after the app, which has already warned
    if (!build.assetsDir) return
    const missing = missingIn(env)
    if (missing.length)
      logger.warnOnce(
        `A real gateway is set, but these settings are not (see .env.example):\n  ${missing.join('\n  ')}`,
      )
    const samples = env.VITE_BUSINESS_GATEWAY ? sampleAgreements() : []
    if (samples.length)
      logger.warnOnce(`Customers would read that these agreements are samples:\n  ${samples.join('\n  ')}`)
  },
})
