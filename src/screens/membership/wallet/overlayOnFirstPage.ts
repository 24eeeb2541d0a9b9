import { withLoading } from '@/core/notices'

/** Loads the first page of a list behind the overlay, later ones below the list. */
export const overlayOnFirstPage =
  <T>(load: (paging: { page: number; pageSize: number }) => Promise<T>): typeof load =>
  paging =>
    paging.page === 1 ? withLoading('加载中', () => load(paging)) : load(paging)
