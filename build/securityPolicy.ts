import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

const INLINE_SCRIPT = /<script(?:(?! src=)[^>])*>(.*?)<\/script>/gs
const sha256 = (text: string) => createHash('sha256').update(text).digest('base64')

/** The Content-Security-Policy for a built page: it runs no other scripts, and calls no other hosts. */
export function policyFor(page: string, settings: Record<string, unknown>) {
  const hostsOf = (names: RegExp) => {
    const values = Object.entries(settings).flatMap(([name, value]) =>
      names.test(name) ? String(value).split(/[\s,，]+/) : [],
    )
    const addresses = values.filter(value => /^https?:\/\//.test(value))
    return [...new Set(addresses.map(address => new URL(address).origin))]
  }
  const hashes = [...page.matchAll(INLINE_SCRIPT)].map(([, script]) => `'sha256-${sha256(script)}'`)
  const rules = {
    'default-src': ["'self'"],
    // the captcha's script loads further scripts and styles
    'script-src': ["'self'", ...hashes, ...hostsOf(/_SCRIPTS?$|^VITE_CAPTCHA_SITES$/)],
    // texts of the back end have styles of their own
    'style-src': ["'self'", "'unsafe-inline'", ...hostsOf(/_STYLES$|^VITE_CAPTCHA_SITES$/)],
    'connect-src': ["'self'", 'data:', 'blob:', ...hostsOf(/^VITE_/)],
    'img-src': ["'self'", 'https:', 'data:', 'blob:'],
    'media-src': ["'self'", 'https:'],
    // scanned web pages; WeChat and Douyin receive the page's calls through frames with their own protocol
    'frame-src': ["'self'", 'https:', 'weixin:', 'bytedance:'],
    'object-src': ["'none'"],
    'base-uri': ["'none'"],
    'frame-ancestors': ["'self'"],
  }
  return Object.entries(rules)
    .map(([name, sources]) => [name, ...sources].join(' '))
    .join('; ')
}

/**
 * Writes the policy beside index.html, as a line for nginx, and prints it for a real deployment. It changes with each
 * build.
 */
export const securityPolicy = (): Plugin => {
  let settings: Record<string, unknown>
  return {
    name: 'security-policy',
    apply: 'build',
    // after the page is created
    enforce: 'post',
    configResolved: ({ env }) => void (settings = env),
    generateBundle({ format }, bundle) {
      const page = bundle['index.html']
      // the native shell's pages are files without headers
      if (format !== 'es' || page?.type !== 'asset') return
      const policy = policyFor(String(page.source), settings)
      const source = `add_header Content-Security-Policy "${policy}";\n`
      this.emitFile({ type: 'asset', fileName: 'policy.conf', source })
      if (settings.VITE_BUSINESS_GATEWAY) console.log(`\nContent-Security-Policy: ${policy}\n`)
    },
  }
}
