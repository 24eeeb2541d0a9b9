import { appRouter } from '@/core/navigation/appRouter'
import { usePagedList } from '@/core/usePagedList'
import { COLUMN, coverAddress, FALLBACK_SIZE, measurePicture } from '@/studio/post/cover'
import { sensorsClickBuyShare } from '@/studio/product/events'
import { useProducts } from '@/studio/product/store'
import { fetchShareOrderListApi } from '@/studio/product/api'
import type { BuyerPost } from '@/studio/product/records'

/** A post with the size of its first photo, so that its card has its final height. */
export interface MeasuredPost extends BuyerPost {
  cover: string
  headSculpture?: string
  /** In rpx, at column width. */
  height: number
}

const trackPost = ({ comment, id }: BuyerPost) => sensorsClickBuyShare({ content: comment, contentId: id })

/** Customers' posts about a product, in pages of five. */
export function useBuyerPosts(categoryId: number | string, brand: string, track = trackPost) {
  const posts = usePagedList<MeasuredPost>(
    async ({ page, pageSize }) => {
      const { total, list } = await fetchShareOrderListApi(categoryId, page, pageSize)
      const isLast = !list.length || page * pageSize >= total
      return { isLast, list: (await Promise.all(list.map(measure))).flat() }
    },
    { pageSize: 5, key: 'id', immediate: false },
  )

  function open(post: MeasuredPost) {
    track(post)
    // for the page of a single post
    useProducts().buyerShowList = posts.items
    void appRouter.push('displayDetail', { id: post.id, brand, isMiniApp: true })
  }

  return { posts, open }
}

/** Leaves out posts whose photo has failed, but not those whose photo is slow. */
async function measure(post: BuyerPost): Promise<MeasuredPost[]> {
  const cover = coverAddress(post.photos[0])
  const size = await measurePicture(cover)
  if (size === null) return []
  const { width, height } = size ?? FALLBACK_SIZE
  return [{ ...post, cover, height: (COLUMN * height) / width, headSculpture: post.userIcon }]
}
