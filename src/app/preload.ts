import { delay } from 'es-toolkit'
import { keepTrying } from '@/core/keepTrying'
import { preloadAddress } from '@/core/navigation/screens'
import { preloadTabIcons } from '@/studio/page/tabs'
import { loadGlyphs } from '@/ui/icons/glyphs'

/** The most frequent next pages, in order. */
const NEXT = [
  '/zevaProduct/pages/productDetail/index',
  '/pages/allProduct/index',
  '/pages/profile/index',
  '/pagesA/store/storeList/index',
  '/pagesPreload/city/index',
]

/** Components that are needed without a network: dialogs, and the phone numbers of a store. */
const preloadHelp = () => Promise.all([import('@/ui/HConfirm.vue'), import('@/studio/store/PhoneSheet.vue')])

/** Loads the code of the likely next pages one by one. */
export async function preloadPages() {
  preloadTabIcons()
  await Promise.all([keepTrying(preloadHelp), loadGlyphs()])
  for (const path of NEXT) {
    // loading also runs the code, which would interrupt scrolling
    await scrollingRests()
    await preloadAddress(path)
  }
}

const REST = 300

let scrolledAt = -Infinity
// at the end of a list that is still loading, the finger moves without a scroll event
for (const event of ['scroll', 'touchmove', 'wheel'])
  addEventListener(event, () => (scrolledAt = performance.now()), { capture: true, passive: true })

async function scrollingRests() {
  while (performance.now() - scrolledAt < REST) await delay(REST)
}
