import { startBackend } from '../../backend/server'
import { welcome } from '../../backend/welcome'
import { STAND_IN } from './address'

// The app as on a phone, with the same back end as `npm start`.
const { url } = await startBackend({ port: Number(new URL(STAND_IN).port), app: 'dist-phone' })
console.log(welcome(url))
