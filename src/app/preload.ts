import { delay } from 'es-toolkit'
import { keepTrying } from '@/core/keepTrying'
import { preloadAddress } from '@/core/navigation/screens'
import { preloadTabIcons } from '@/studio/page/tabs'
import { loadGlyphs } from '@/ui/icons/glyphs'

/** Where most customers go from the first page, the likeliest first. */
const NEXT = [
  '/zevaProduct/pages/productDetail/index',
  '/pages/allProduct/index',
  '/pages/profile/index',
  '/pagesA/store/storeList/index',
  '/pagesPreload/city/index',
]

/** What a customer needs just when there is no network: to read what is wrong, and to call the store. */
const preloadHelp = () => Promise.all([import('@/ui/HConfirm.vue'), import('@/studio/store/PhoneSheet.vue')])

/** Fetches the code of the likely next pages one by one, so that a tap finds it there. */
export async function preloadPages() {
  preloadTabIcons()
  await Promise.all([keepTrying(preloadHelp), loadGlyphs()])
  for (const path of NEXT) {
    // a page's code is also run, which takes longer than a frame
    await scrollingRests()
    await preloadAddress(path)
  }
}

const REST = 300

let scrolledAt = -Infinity
// at the foot of a list that is still growing, the finger moves and nothing scrolls
for (const event of ['scroll', 'touchmove', 'wheel'])
  addEventListener(event, () => (scrolledAt = performance.now()), { capture: true, passive: true })

async function scrollingRests() {
  while (performance.now() - scrolledAt < REST) await delay(REST)
}
