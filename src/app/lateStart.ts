import { watch } from 'vue'
import { checkClock } from '@/core/checkClock'
import { consentGiven } from '@/core/consent'
import { recordHeatMaps } from '@/core/heatMaps'
import { keepTrying } from '@/core/keepTrying'
import { upgradePatch } from '@/core/upgrade'
import { useCommunity } from '@/studio/community/store'
import { useUser } from '@/studio/user/store'

// Work at the start that the first screen does not need. Always import this file dynamically.

recordHeatMaps()

const user = useUser()
watch(
  () => user.isLoggedIn && user.base.id,
  id => id && keepTrying(user.getProtocolVersion),
)

/** Runs after the first screen, and each time the customer returns to the app. */
export function refreshAppData() {
  void keepTrying(checkClock)
  void keepTrying(useCommunity().getContentEnvConfig)
  void keepTrying(user.getProtocolVersion)
  // waits for the consent, since the request identifies the phone
  void consentGiven.then(upgradePatch)
}
