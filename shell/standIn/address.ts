import { PORT } from '../../build/port.js'

/** The address of the stand-in back end. */
export const STAND_IN = `http://127.0.0.1:${PORT}`
