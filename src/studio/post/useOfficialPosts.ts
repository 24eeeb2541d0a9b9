import { useLoad } from '@/core/useLoad'
import { getOfficialContentApi } from '../community/api'
import { onPostChange } from '../community/store'

/** The official posts of one tag, once `reload` has asked for them. One that is deleted goes. */
export function useOfficialPosts(tagId: () => number) {
  const official = useLoad(() => getOfficialContentApi(tagId()), { immediate: false })
  onPostChange(({ contentId, isDelete }) => {
    if (isDelete) official.data = official.data?.filter(post => post.contentId !== contentId)
  })
  return official
}
