import { ignoreApiError } from '@/core/apiError'
import { checkClock } from '@/core/checkClock'
import { recordHeatMaps } from '@/core/heatMaps'
import { whenReconnected } from '@/core/network'
import { upgradePatch } from '@/core/upgrade'
import { useCommunity } from '@/studio/community/store'
import { useDiscountRules } from '@/studio/discount/store'
import { useStores } from '@/studio/store/store'
import { useUser } from '@/studio/user/store'

// Start work that the first screen does without. It is reached by import() alone; an area adds its own here.

recordHeatMaps()

export const loadCity = (cityCode: string) =>
  Promise.all([
    useDiscountRules().getCityDiscountRules(cityCode).catch(ignoreApiError),
    useStores().getCurrentCityStores({ cityCode }).catch(ignoreApiError),
  ])

const keepClockRight = () =>
  checkClock().catch(failure => {
    ignoreApiError(failure)
    whenReconnected(keepClockRight)
  })

/** After the first screen, and each time the customer comes back to the app. */
export function refreshAppData() {
  void keepClockRight()
  useCommunity().getContentEnvConfig().catch(ignoreApiError)
  useUser().getProtocolVersion().catch(ignoreApiError)
  void upgradePatch()
}
