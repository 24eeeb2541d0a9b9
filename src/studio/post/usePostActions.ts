import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { toast } from '@/core/notices'
import { useExclusive } from '@/core/useExclusive'
import { judgeCanPublishApi } from '../community/api'
import { likesAfterTap, type Post } from '../community/records'
import { useCommunity } from '../community/store'
import { ensureLogin } from '../login/login'

interface Publishing {
  /** Asks whether the customer has an order for a post. `refusal` is shown if not. */
  mayPublish?: () => Promise<boolean>
  refusal?: string
  /** The preselected tag. */
  tagId?: number
}

/** Posts with a pending like, shared by all pages. */
const liking = new Set<number>()

/** Actions on posts. The page sends its own analytics events. */
export function usePostActions(from_page_name?: string) {
  const community = useCommunity()

  const open = ({ contentId }: { contentId: number }) =>
    void appRouter.push('theCircleDetail', { contentId, from_page_name })

  /** Likes a post or removes the like. True on success. `onSend` runs just before the request. */
  async function like(
    { contentId, isLike, likeNum }: Pick<Post, 'contentId' | 'isLike' | 'likeNum'>,
    onSend?: () => void,
  ) {
    if (liking.has(contentId)) return false
    liking.add(contentId)
    try {
      if (!(await ensureLogin())) return false
      onSend?.()
      await community.toggleLike({ isLike, contentId })
      community.noteChange({ contentId, isLike: !isLike, likeNum: likesAfterTap(isLike, likeNum) })
      return true
    } catch (failure) {
      ignoreApiError(failure)
      return false
    } finally {
      liking.delete(contentId)
    }
  }

  /** Opens the publish page after a login and the check. True when it was opened. */
  const publish = useExclusive(
    async ({
      mayPublish = judgeCanPublishApi,
      refusal = '您还没有拍摄完成的订单，暂时不可发布',
      tagId,
    }: Publishing = {}) => {
      const isAllowed = await unlessLeft(mayPublish()).then(Boolean, ignoreApiError)
      if (isAllowed === false) toast(refusal)
      if (isAllowed) await appRouter.push('communityPublish', { from_page_name, tagId })
      return isAllowed
    },
  ).run

  return { open, like, publish }
}
