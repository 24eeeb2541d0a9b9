import type { PageRow } from '@/core/navigation/table'
import { pages } from './pages'

/** Where most customers go from the first page, the likeliest first. */
const NEXT = [
  '/zevaProduct/pages/productDetail/index',
  '/pages/allProduct/index',
  '/pages/profile/index',
  '/pagesA/store/storeList/index',
  '/pagesPreload/city/index',
]

/** Fetches the code of the likely next pages one by one, so that a tap finds it there. */
export async function preloadPages() {
  const rows: readonly PageRow[] = pages
  for (const path of NEXT) {
    // a page that cannot be had now is asked for again when it opens
    await rows
      .find(row => row.page === path)
      ?.screen?.()
      .catch(() => {})
  }
}
