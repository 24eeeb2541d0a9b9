import { createServer } from 'vite'
import { startBackend } from '../backend/server'
import { welcome } from '../backend/welcome'

// Hot reload for the app, over the same back end that `npm start` runs.
await startBackend({ port: 8787 })
const vite = await createServer()
await vite.listen()
console.log(welcome(vite.resolvedUrls?.local[0] ?? ''))
