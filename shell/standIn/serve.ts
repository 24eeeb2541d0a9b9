import { PORT } from '../../build/port.js'
import { startBackend } from '../../backend/server'
import { welcome } from '../../backend/welcome'

// The app as on a phone, with the same back end as `npm start`.
const { url } = await startBackend({ port: PORT, app: 'dist-phone' })
console.log(welcome(url))
