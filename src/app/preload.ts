import { delay } from 'es-toolkit'
import { keepTrying } from '@/core/keepTrying'
import { preloadAddress } from '@/core/navigation/screens'
import { preloadTabIcons } from '@/studio/page/tabs'
import { loadGlyphs } from '@/ui/icons/glyphs'

/** The most frequent next pages, in order. */
const LIKELY_PAGES = [
  '/zevaProduct/pages/productDetail/index',
  '/pages/allProduct/index',
  '/pages/order/index',
  '/pages/profile/index',
  '/pagesA/store/storeList/index',
  '/pagesPreload/city/index',
]

/** Components that are needed without a network: dialogs, and the phone numbers of a store. */
const preloadHelp = () => Promise.all([import('@/ui/HConfirm.vue'), import('@/studio/store/PhoneSheet.vue')])

/** Loads the code of the likely next pages one by one, and what the catalogue needs first. */
export async function preloadPages() {
  preloadTabIcons()
  await Promise.all([keepTrying(preloadHelp), loadGlyphs()])
  for (const path of LIKELY_PAGES) {
    // the browser also runs the loaded code, which would interrupt scrolling
    await untilScrollingStops()
    await preloadAddress(path)
  }
  const catalogue = await import('@/screens/catalogue/Catalogue.vue').catch(() => undefined)
  await catalogue?.loadBrands()
}

const PAUSE = 300

let scrolledAt = -Infinity
// at the end of a list that is loading more, moving the finger fires no scroll event
for (const event of ['scroll', 'touchmove', 'wheel'])
  addEventListener(event, () => (scrolledAt = performance.now()), { capture: true, passive: true })

async function untilScrollingStops() {
  while (performance.now() - scrolledAt < PAUSE) await delay(PAUSE)
}
