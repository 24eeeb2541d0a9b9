import { startBackend } from '../backend/server'
const b = await startBackend({ port: 5272, app: process.env.APP ?? '/tmp/home-build' }); console.log(b.url)
