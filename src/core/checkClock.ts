import { getServerTimeApi } from './services'
import { SECOND } from './storage'
import { correctClock, phoneClock } from './time'

/** Changes when the phone's clock is set, and on many phones also during sleep. */
const clockSetting = () => phoneClock() - performance.now()

let compared = NaN

/** Compares the phone's clock with the server's, once and after each change of the clock. */
export async function checkClock() {
  const setting = clockSetting()
  if (Math.abs(setting - compared) < SECOND) return
  const asked = phoneClock()
  correctClock(await getServerTimeApi(), asked, phoneClock())
  compared = setting
}
