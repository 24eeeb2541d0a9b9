// @vitest-environment node
import { readFileSync } from 'node:fs'
import { resolveConfig } from 'vite'
import { afterEach, expect, it, vi } from 'vitest'
import { EXAMPLE, missingIn, NEEDED } from './missingSettings'

afterEach(() => vi.unstubAllEnvs())

const namesIn = (text: string) => new Set(text.match(/\b(VITE|SHELL)_[A-Z_]+/g))

it('.env.example lists exactly the settings that the code reads', () => {
  const readers = ['src/core/settings.ts', 'shell/manifest.ts', 'shell/app.ts', 'build/messengerStyles.ts']
  expect(namesIn(EXAMPLE)).toEqual(namesIn(readers.map(file => readFileSync(file, 'utf8')).join()))
})

it('with all required settings, no value of the stand-in remains', async () => {
  vi.stubEnv('VITE_STAND_IN', 'stand-in')
  for (const name of NEEDED) vi.stubEnv(name, 'real')
  const all = [await import('../src/core/settings'), await import('../shell/manifest')]
  expect(JSON.stringify(all).match(/"[^"]*(stand-in|127\.0\.0\.1|示例|100702|101001)[^"]*"/g)).toBeNull()
})

it('reports missing settings only if a real gateway is set', () => {
  expect(missingIn({ VITE_HOTLINE: '400' })).toEqual([])
  const missing = missingIn({ VITE_BUSINESS_GATEWAY: 'https://example.com/', VITE_CDN_ROOT: '' })
  expect(missing).toEqual(expect.arrayContaining(['VITE_MAIN_GATEWAYS', 'VITE_CDN_ROOT']))
  expect(missing).not.toContain('VITE_BUSINESS_GATEWAY')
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
