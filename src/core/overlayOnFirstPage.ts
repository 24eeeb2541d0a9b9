import { usePage } from './navigation/stack'
import { withLoading } from './notices'
import type { Paging } from './replies'

/** Loads the first page of a list behind the overlay, later ones below the list. */
export function overlayOnFirstPage<Reply>(load: (paging: Paging) => Promise<Reply>): typeof load {
  const page = usePage()
  return paging => (paging.page === 1 ? withLoading('加载中', () => load(paging), page) : load(paging))
}
