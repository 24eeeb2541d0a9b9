import { chromium } from '@playwright/test'
import { startBackend } from '../backend/server'
const backend = await startBackend({ app: process.env.APP ?? '/tmp/home-build' })
const browser = await chromium.launch({ executablePath: '/usr/bin/chromium', args: ['--disable-quic', '--disable-background-networking'] })
const context = await browser.newContext({ viewport: { width: 375, height: 740 }, deviceScaleFactor: 2 })
const page = await context.newPage()
const s = await context.newCDPSession(page)
await s.send('Emulation.setCPUThrottlingRate', { rate: 4 })
await page.addInitScript({ content: `window.log=[]; const o=XMLHttpRequest.prototype.open, d=XMLHttpRequest.prototype.send;
XMLHttpRequest.prototype.open=function(m,u){this.u=u; log.push([Math.round(performance.now()),'open',u.slice(0,90)]); return o.apply(this,arguments)}
XMLHttpRequest.prototype.send=function(){log.push([Math.round(performance.now()),'send',this.u.slice(0,90)]); return d.apply(this,arguments)}` })
await page.goto(backend.url); await page.waitForTimeout(2500)
console.log(((await page.evaluate('log')) as any[]).map(x => x.join(' ')).join('\n'))
console.log(((await page.evaluate(`performance.getEntriesByType('resource').filter(r=>r.initiatorType=='xmlhttprequest').map(r=>Math.round(r.startTime)+' '+Math.round(r.responseEnd)+' '+r.name.slice(20,90)).join('\\n')`))))
await browser.close(); await backend.stop(); process.exit(0)
