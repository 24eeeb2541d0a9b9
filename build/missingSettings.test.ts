// @vitest-environment node
import { readFileSync } from 'node:fs'
import { resolveConfig } from 'vite'
import { afterEach, expect, it, vi } from 'vitest'
import { EXAMPLE, malformedIn, missingIn, NEEDED } from './missingSettings'

afterEach(() => vi.unstubAllEnvs())

const namesIn = (text: string) => new Set(text.match(/\b(VITE|SHELL)_[A-Z_]+/g))

it('.env.example lists exactly the settings that the code reads', () => {
  const readers = [
    'src/core/settings.ts',
    'shell/manifest.ts',
    'shell/app.ts',
    'build/messengerStyles.ts',
    'build/securityPolicy.ts',
  ]
  expect(namesIn(EXAMPLE)).toEqual(namesIn(readers.map(file => readFileSync(file, 'utf8')).join()))
})

it('with all required settings, no value of the stand-in remains', async () => {
  vi.stubEnv('VITE_STAND_IN', 'stand-in')
  for (const name of NEEDED) vi.stubEnv(name, 'real')
  const all = [await import('../src/core/settings'), await import('../shell/manifest')]
  expect(JSON.stringify(all).match(/"[^"]*(stand-in|127\.0\.0\.1|示例|100702|101001)[^"]*"/g)).toBeNull()
})

it('bears folders with and without "/" at the end', async () => {
  const settingsWith = async (address: string) => {
    vi.resetModules()
    vi.stubEnv('VITE_STAND_IN', 'stand-in')
    for (const name of NEEDED.filter(name =>
      /_(GATEWAYS?|ROOT|HOST|CASHIER|PACKAGES)$|_(MOBILE|COMMON)_SITE$/.test(name),
    ))
      vi.stubEnv(name, address)
    return (await import('../src/core/settings')).settings
  }
  expect(await settingsWith('https://one.example/here/')).toEqual(
    await settingsWith('https://one.example/here'),
  )
})

it('reports missing settings only if a real gateway is set', () => {
  expect(missingIn({ VITE_HOTLINE: '400' })).toEqual([])
  const missing = missingIn({ VITE_BUSINESS_GATEWAY: 'https://example.com/', VITE_CDN_ROOT: '' })
  expect(missing).toEqual(expect.arrayContaining(['VITE_MAIN_GATEWAYS', 'VITE_CDN_ROOT']))
  expect(missing).not.toContain('VITE_BUSINESS_GATEWAY')
})

it('refuses values that cannot work', () => {
  const good = {
    VITE_MAIN_GATEWAYS: 'https://one.example, https://two.example/api/',
    VITE_MAP_SERVICE: 'https://map.example/?at={longitude},{latitude}',
    VITE_OWN_HOSTS: 'www.example,https://m.example/',
    VITE_URL_SCHEME_PAGE: 'https://m.example:8443/#/wxUrlScheme',
    VITE_WECHAT_ACCOUNT_ID: 'gh_1a2b3c',
    VITE_MONITOR_PROJECT: 'zeva',
    VITE_CDN_ROOT: '',
    VITE_OTHER_APP_HOST: 'api.example',
  }
  expect(malformedIn(good)).toEqual([])
  const bad = {
    VITE_MAIN_GATEWAYS: 'https://one.example/,two.example/',
    VITE_CDN_ROOT: 'cdn.example',
    VITE_CAPTCHA_SCRIPT: '//captcha.example/v4.js',
    VITE_ANALYTICS_COLLECTOR: 'https://events.example/',
    VITE_URL_SCHEME_PAGE: 'https://m.example/',
    VITE_WECHAT_ACCOUNT_ID: 'wx1a2b3c',
    VITE_OWN_HOSTS: 'www.m.example',
  }
  expect(malformedIn(bad).map(line => line.split(' ')[0])).toEqual(Object.keys(bad))
  const site = {
    VITE_MOBILE_SITE: 'https://m.example/',
    VITE_ALIPAY_CASHIER: 'https://m.example',
    VITE_URL_SCHEME_PAGE: 'https://m.example/#/wxUrlScheme',
  }
  expect(malformedIn(site)).toHaveLength(2)
})

it.each([
  ['production', 'https://example.com/'],
  ['test', undefined],
  ['stand-in', undefined],
])('a gateway in the environment is that of the build "%s": %s', async (mode, gateway) => {
  vi.stubEnv('VITE_MAIN_GATEWAYS', 'https://example.com/')
  const { env } = await resolveConfig({ mode }, 'build')
  expect(env.VITE_MAIN_GATEWAYS).toBe(gateway)
})
