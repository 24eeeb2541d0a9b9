import { createServer } from 'vite'
import { startBackend } from '../backend/server'
import { welcome } from '../backend/welcome'
import { servedByBackend } from '../vite.config'

// The app with hot reload, and the same back end as `npm start`.
const backend = await startBackend()
const vite = await createServer({
  server: {
    port: Number(process.env.PORT ?? 5173),
    host: process.argv.includes('--host'),
    proxy: Object.fromEntries(servedByBackend.map(path => [`/${path}`, { target: backend.url }])),
  },
})
await vite.listen()
const address = vite.resolvedUrls?.local[0] ?? ''
console.log(`${welcome(address)}\n  The UI kit in all its states: ${address}gallery/\n`)
for (const url of vite.resolvedUrls?.network ?? []) console.log(`  For phones in this network: ${url}`)
