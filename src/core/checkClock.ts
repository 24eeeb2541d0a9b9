import { getServerTimeApi } from './services'
import { SECOND } from './storage'
import { correctClock, phoneClock } from './time'

/** Changes when the phone's clock is set, and on many phones when they have slept. */
const clockSetting = () => phoneClock() - performance.now()

let checked = NaN

/** Asks the server how late it is, unless that is known and the phone's clock has not been set since. */
export async function checkClock() {
  const setting = clockSetting()
  if (Math.abs(setting - checked) < SECOND) return
  const asked = phoneClock()
  correctClock(await getServerTimeApi(), asked, phoneClock())
  checked = setting
}
