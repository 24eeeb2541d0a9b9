import { startBackend } from '../../backend/server'
import { welcome } from '../../backend/welcome'
import { STAND_IN } from './address'

// The app as a phone shows it, over the same back end that `npm start` runs.
const { url } = await startBackend({ port: Number(new URL(STAND_IN).port), app: 'dist-phone' })
console.log(welcome(url))
