import { chromium } from '@playwright/test'
import { startBackend } from '../backend/server'
const backend = await startBackend({ app: process.env.APP ?? '/tmp/home-raw' })
const browser = await chromium.launch({ executablePath: '/usr/bin/chromium', args: ['--disable-quic', '--disable-background-networking'] })
const context = await browser.newContext({ viewport: { width: 375, height: 740 }, deviceScaleFactor: 2 })
const page = await context.newPage()
const s = await context.newCDPSession(page)
await s.send('Emulation.setCPUThrottlingRate', { rate: 4 })
await s.send('Profiler.enable'); await s.send('Profiler.setSamplingInterval', { interval: 200 }); await s.send('Profiler.start')
await page.goto(backend.url); await page.waitForTimeout(2500)
const { profile } = await s.send('Profiler.stop')
const byId = new Map(profile.nodes.map(n => [n.id, n]))
const parent = new Map<number, number>(); profile.nodes.forEach(n => n.children?.forEach(c => parent.set(c, n.id)))
const self = new Map<number, number>(); let t = 0
profile.samples!.forEach((id, i) => { const d = profile.timeDeltas![i] / 1000; self.set(id, (self.get(id) ?? 0) + d) })
const name = (id: number) => { const f = byId.get(id)!.callFrame; return `${f.functionName || '(anon)'} ${f.url.split('/').pop()}:${f.lineNumber + 1}` }
const total = new Map<string, number>(), own = new Map<string, number>()
for (const [id, ms] of self) { own.set(name(id), (own.get(name(id)) ?? 0) + ms); const seen = new Set<string>(); for (let n: number | undefined = id; n; n = parent.get(n)) { const k = name(n); if (!seen.has(k)) { seen.add(k); total.set(k, (total.get(k) ?? 0) + ms) } } }
const top = (m: Map<string, number>, n: number) => [...m].sort((a, b) => b[1] - a[1]).slice(0, n).map(([k, v]) => `${v.toFixed(0).padStart(6)} ${k}`).join('\n')
console.log('SELF\n' + top(own, 30)); console.log('TOTAL\n' + top(total, 70))
await browser.close(); await backend.stop(); process.exit(0)
