import { sensors } from '@/core/analytics'
import { appRouter } from '@/core/navigation/appRouter'

/** Opens the publish page of the community. */
export function toPublish(pageName: string) {
  sensors.track('to_publish_click', { page_name: pageName, text: '发布vu' })
  void appRouter.push('communityPublish', { from_page_name: pageName })
}
