import { until } from '@vueuse/core'
import { ignoreApiError } from '@/core/apiError'
import type { LivingPage } from '@/core/navigation/stack'
import { DAY, storage } from '@/core/storage'
import { beijingMoment, now, today } from '@/core/time'
import { whenClear } from '@/core/whenClear'
import { useProducts } from '@/studio/product/store'
import { useUser } from '@/studio/user/store'
import { trackScenesPopup } from './events'

/** Shows a product's picture: to visitors each time, to customers once a day. */
export async function judgeScenesPop(page: LivingPage, nodeId: number, show: (address: string) => void) {
  const address = await useProducts().getProdPopupConfig(nodeId).catch(ignoreApiError)
  if (!address) return
  const user = useUser()
  await until(() => user.autoLogining).toBe(false)

  const key = `ProdPop-${nodeId}`
  if (user.isLoggedIn && storage.get(key)) return
  await whenClear(page)
  show(address)
  storage.set(key, true, beijingMoment(today()) + DAY - now())
  trackScenesPopup(address)
}
