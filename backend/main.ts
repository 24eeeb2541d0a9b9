import { PORT } from '../build/port.js'
import { startBackend } from './server'
import { welcome } from './welcome'

const { url } = await startBackend({ port: PORT })
console.log(welcome(url))
