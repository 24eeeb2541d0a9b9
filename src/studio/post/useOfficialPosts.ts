import { useLoad } from '@/core/useLoad'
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
