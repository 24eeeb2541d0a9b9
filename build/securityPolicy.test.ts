// @vitest-environment node
import { expect, it } from 'vitest'
import { policyFor } from './securityPolicy'

it('allows the scripts in the page, and the hosts in the settings', () => {
  const page = '<script>alert(1)</script><script type="module" crossorigin src="./a.js"></script>'
  const policy = policyFor(page, {
    VITE_MAIN_GATEWAYS: 'https://one.example/a/, https://two.example:8443/',
    VITE_CAPTCHA_SCRIPT: 'https://captcha.example/v4.js',
    VITE_CAPTCHA_SITES: 'https://*.challenge.example',
    VITE_HOTLINE: '400',
    PROD: true,
  })
  expect(policy.split('; ')).toEqual(
    expect.arrayContaining([
      "script-src 'self' 'sha256-bhHHL3z2vDgxUt0W3dWQOrprscmda2Y5pLsLg4GF+pI=' https://captcha.example https://*.challenge.example",
      "style-src 'self' 'unsafe-inline' https://*.challenge.example",
      "connect-src 'self' data: blob: https://one.example https://two.example:8443 https://captcha.example https://*.challenge.example",
      "frame-src 'self' https: weixin: bytedance:",
    ]),
  )
})
