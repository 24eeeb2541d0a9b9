import { chromium, type Page } from '@playwright/test'
import { startBackend } from '../backend/server'
const ROUNDS = Number(process.env.ROUNDS ?? 5)
const backend = await startBackend({ app: process.env.APP ?? '/tmp/home-build' })
const browser = await chromium.launch({ executablePath: '/usr/bin/chromium', args: ['--disable-quic', '--disable-background-networking'] })
const median = (v: number[]) => [...v].sort((a, b) => a - b)[Math.floor(v.length / 2)]
async function slowPage(seed = false) {
  const context = await browser.newContext({ viewport: { width: 375, height: 740 }, deviceScaleFactor: 2 })
  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return page
}
async function time(page: Page, address: string, sel: string) {
  await page.addInitScript({ content: `
    requestAnimationFrame(function look() {
      const pictures = [...document.images].filter(i => { const r = i.getBoundingClientRect(); return r.top < innerHeight && r.bottom > 0 && r.left < innerWidth && r.right > 0 })
      if (document.querySelector('${sel}') && pictures.length && pictures.every(i => i.complete)) window.contentAt = performance.now()
      else requestAnimationFrame(look)
    })` })
  await page.goto(address, { waitUntil: 'commit' })
  const h = await page.waitForFunction(() => (window as any).contentAt, undefined, { timeout: 60000 })
  return (await h.jsonValue()) as number
}
const p0 = await slowPage(); const t0 = await time(p0, backend.url, 'main img')
const pictures = await p0.evaluate(() => [...document.images].filter(i => i.getBoundingClientRect().top < innerHeight).map(i => i.outerHTML))
const reqs = await p0.evaluate(() => performance.getEntriesByType('resource').map(r => `${Math.round(r.startTime)}-${Math.round((r as any).responseEnd)} ${r.name.split('/').slice(3).join('/').slice(0, 70)}`))
if (process.env.VERBOSE) console.log(reqs.join('\n'), t0)
await p0.context().close()
const floors: number[] = [], homes: number[] = []
for (let i = 0; i < ROUNDS; i++) {
  let p = await slowPage(); homes.push(await time(p, backend.url, 'main img')); await p.context().close()
  p = await slowPage()
  const body = `<!doctype html><meta name="viewport" content="width=device-width">${pictures.join('')}`
  await p.route('**/floor', r => r.fulfill({ contentType: 'text/html', body }))
  floors.push(await time(p, `${backend.url}/floor`, 'img')); await p.context().close()
}
console.log('home', homes.map(Math.round).join(' '), 'median', Math.round(median(homes)), ' floor', floors.map(Math.round).join(' '), 'median', Math.round(median(floors)), 'ratio', (median(homes) / median(floors)).toFixed(2))
await browser.close(); await backend.stop(); process.exit(0)
