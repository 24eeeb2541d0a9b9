import { chromium } from '@playwright/test'
import { startBackend } from '../backend/server'
import { readFileSync } from 'node:fs'
const backend = await startBackend({ app: process.env.APP ?? '/tmp/home-build' })
const browser = await chromium.launch({ executablePath: '/usr/bin/chromium', args: ['--disable-quic', '--disable-background-networking'] })
const context = await browser.newContext({ viewport: { width: 375, height: 740 }, deviceScaleFactor: 2 })
const page = await context.newPage()
const s = await context.newCDPSession(page)
await s.send('Emulation.setCPUThrottlingRate', { rate: 4 })
await browser.startTracing(page, { path: '/tmp/trace.json', categories: ['devtools.timeline', 'v8', 'v8.execute', 'blink.user_timing', 'loading', 'toplevel', 'disabled-by-default-v8.compile'] })
await page.goto(backend.url, { waitUntil: 'commit' }); await page.waitForTimeout(2500)
await browser.stopTracing()
const ev = JSON.parse(readFileSync('/tmp/trace.json', 'utf8')).traceEvents as any[]
const main = ev.find(e => e.name === 'thread_name' && e.args.name === 'CrRendererMain')
const nav = ev.filter(e => e.name === 'navigationStart' || e.name === 'ResourceSendRequest').sort((a, b) => a.ts - b.ts)
const renderers = ev.filter(e => e.name === 'thread_name' && e.args.name === 'CrRendererMain').map(e => e.pid + ':' + e.tid)
const t0 = ev.filter(e => e.name === 'ResourceSendRequest' && e.args.data.url.startsWith(backend.url)).sort((a, b) => a.ts - b.ts)[0].ts
const names = ['EvaluateScript', 'v8.compile', 'v8.compileModule', 'v8.evaluateModule', 'Layout', 'UpdateLayoutTree', 'Paint', 'ParseHTML', 'FunctionCall', 'FireAnimationFrame', 'RunMicrotasks', 'PrePaint', 'Layerize', 'Commit', 'ParseAuthorStyleSheet', 'XHRReadyStateChange', 'Decode Image', 'RasterTask', 'ImageDecodeTask', 'MajorGC', 'MinorGC', 'firstContentfulPaint', 'largestContentfulPaint::Candidate']
for (const e of ev.filter(e => renderers.includes(e.pid + ':' + e.tid) && names.includes(e.name) && (e.dur ?? 1e9) > 8000 && e.ts >= t0).sort((a, b) => a.ts - b.ts))
  console.log(String(Math.round((e.ts - t0) / 1000)).padStart(6), String(Math.round((e.dur ?? 0) / 1000)).padStart(5), e.name, (e.args?.data?.url ?? e.args?.fileName ?? '').split('/').pop()?.slice(0, 60))
await browser.close(); await backend.stop(); process.exit(0)
