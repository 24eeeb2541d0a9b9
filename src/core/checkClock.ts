import { getServerTimeApi } from './services'
import { SECOND } from './storage'
import { correctClock, phoneClock } from './time'

/** Changes when the phone's clock is set, and on many phones during sleep. */
const clockSetting = () => phoneClock() - performance.now()

let lastChecked = NaN

/** Compares the phone's clock with the server's, once and after each change of the clock. */
export async function checkClock() {
  const current = clockSetting()
  if (Math.abs(current - lastChecked) < SECOND) return
  const asked = phoneClock()
  correctClock(await getServerTimeApi(), asked, phoneClock())
  lastChecked = current
}
