import { ignoreApiError } from '@/core/apiError'
import { checkClock } from '@/core/checkClock'
import { consentGiven } from '@/core/consent'
import { recordHeatMaps } from '@/core/heatMaps'
import { keepTrying } from '@/core/keepTrying'
import { upgradePatch } from '@/core/upgrade'
import { useCommunity } from '@/studio/community/store'
import { useUser } from '@/studio/user/store'

// Start work that the first screen does without. It is reached by import() alone; an area adds its own here.

recordHeatMaps()

/** After the first screen, and each time the customer comes back to the app. */
export function refreshAppData() {
  void keepTrying(checkClock)
  useCommunity().getContentEnvConfig().catch(ignoreApiError)
  useUser().getProtocolVersion().catch(ignoreApiError)
  // it names the phone to the back end
  void consentGiven.then(upgradePatch)
}
