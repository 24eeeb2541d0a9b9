import { appRouter } from '@/core/navigation/appRouter'
import { onPageShow } from '@/core/navigation/stack'
import { useLoad } from '@/core/useLoad'
import { openOutside } from '@/studio/links/links'
import { fetchMedalDetail } from '@/studio/medal/api'
import type { Medal, MedalJump } from '@/studio/medal/records'

/** A medal with its steps or parts, reloaded each time the page is shown. */
export function useMedalDetail(parentId: number) {
  const medal = useLoad(() => fetchMedalDetail({ parentId }), { overlay: '', immediate: false })
  onPageShow(medal.reload)
  return medal
}

export const shareMedal = ({ medalId }: Medal) => appRouter.push('medalShare', { id: medalId })

/** Opens the page where the medal can be earned. */
export function openMedalJump({ type, link, prod }: MedalJump = {}) {
  if (type === 'link' && link) return openOutside(link)
  if (type === 'product' && prod)
    return appRouter.push('prodDetail', { brand: prod.brand, showPid: prod.prodId, pickPid: prod.prodId })
  return appRouter.push(type === 'person' ? 'reservationData' : 'home')
}
