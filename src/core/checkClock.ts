import { getServerTimeApi } from './services'
import { SECOND } from './storage'
import { correctClock, phoneClock } from './time'

/** Changes when somebody sets the phone's clock. On many phones it also changes while they sleep. */
const clockSetting = () => phoneClock() - performance.now()

let compared = NaN

/** Compares the phone's clock with the server's: once, and again when it may have been set. */
export async function checkClock() {
  const setting = clockSetting()
  if (Math.abs(setting - compared) < SECOND) return
  const asked = phoneClock()
  correctClock(await getServerTimeApi(), asked, phoneClock())
  compared = setting
}
