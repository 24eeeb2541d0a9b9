import { usePage } from '@/core/navigation/stack'
import { withLoading } from '@/core/notices'

/** The first page of a list loads behind the overlay; further ones load under the list. */
export function overlayOnFirstPage<Reply>(
  load: (paging: { page: number; pageSize: number }) => Promise<Reply>,
): typeof load {
  const page = usePage()
  return paging => (paging.page === 1 ? withLoading('加载中', () => load(paging), page) : load(paging))
}
