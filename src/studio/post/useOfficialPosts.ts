import { until } from '@vueuse/core'
import { type Load, useLoad } from '@/core/useLoad'
import { getOfficialContentApi } from '../community/api'
import { onPostChange } from '../community/store'

/** The studio's posts for a tag. `reload` loads them. Deleted posts are removed. */
export function useOfficialPosts(tagId: () => number) {
  const official = useLoad(() => getOfficialContentApi(tagId()), { immediate: false })
  onPostChange(({ contentId, isDelete }) => {
    if (isDelete) official.data = official.data?.filter(post => post.contentId !== contentId)
  })
  return official
}

/** Waits a moment for them, since they stand above the other posts, which would move if they came later. */
export const officialFirst = (official: Load<unknown>) =>
  until(() => official.status).not.toBe('loading', { timeout: 1000 })
