import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { picture, pictureSize } from '@/core/picture'
import { usePagedList } from '@/core/usePagedList'
import { sensorsClickBuyShare } from '@/studio/product/events'
import { useProducts } from '@/studio/product/store'
import { fetchShareOrderListApi } from '@/studio/product/api'
import type { BuyerPost } from '@/studio/product/records'

/** A post whose first photo has been measured, so that its card keeps the right room. */
export interface MeasuredPost extends BuyerPost {
  /** In rpx, at the width of a column. */
  height: number
}

const COLUMN = 320

/** The photo in the size at which the list shows it. */
export const coverOf = ({ photos }: BuyerPost) => picture(photos[0], { width: COLUMN })

/** What customers have published of a product, five posts at a time. */
export function useBuyerPosts(categoryId: number | string, brand: string) {
  const posts = usePagedList<MeasuredPost>(
    async ({ page, pageSize }) => {
      const { total, list } = await fetchShareOrderListApi(categoryId, page, pageSize)
      return { total, list: (await Promise.all(list.map(measure))).flat() }
    },
    { pageSize: 5, key: 'id', immediate: false },
  )

  function open(post: MeasuredPost) {
    sensorsClickBuyShare({ content: post.comment, contentId: post.id })
    // the page of a single post finds it there
    useProducts().buyerShowList = posts.items
    void appRouter.push('displayDetail', { id: post.id, brand, isMiniApp: true })
  }

  return { posts, open }
}

/** One without a photo that could be shown is left out. */
const measure = async (post: BuyerPost): Promise<MeasuredPost[]> => {
  try {
    const { width, height } = await pictureSize(coverOf(post))
    return [{ ...post, height: (COLUMN * height) / width }]
  } catch (failure) {
    ignoreApiError(failure)
    return []
  }
}
