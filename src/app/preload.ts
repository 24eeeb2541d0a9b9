import { preloadAddress } from '@/core/navigation/screens'
import { loadGlyphs } from '@/ui/icons/glyphs'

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
  await loadGlyphs()
  for (const path of NEXT) await preloadAddress(path)
}
