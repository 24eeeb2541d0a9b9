import { withLoading } from '@/core/notices'

/** The first page of a list loads behind the overlay; later ones only show at its foot. */
export const behindOverlay =
  <T>(load: (paging: { page: number; pageSize: number }) => Promise<T>): typeof load =>
  paging =>
    paging.page === 1 ? withLoading('加载中', () => load(paging)) : load(paging)
