import { startBackend } from './server'
import { welcome } from './welcome'

const { url } = await startBackend({ port: Number(process.env.PORT ?? 8787) })
console.log(welcome(url))
