import { createServer } from 'vite'
import { startBackend } from '../backend/server'
import { welcome } from '../backend/welcome'
import { servedByBackend } from '../vite.config'

// The app with hot reload, and the same back end as `npm start`.
const backend = await startBackend()
const vite = await createServer({
  server: {
    port: Number(process.env.PORT ?? 5173),
    proxy: Object.fromEntries(servedByBackend.map(path => [`/${path}`, backend.url])),
  },
})
await vite.listen()
const address = vite.resolvedUrls?.local[0] ?? ''
console.log(`${welcome(address)}\n  The UI kit in all its states: ${address}gallery/\n`)
