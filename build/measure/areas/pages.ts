import type { Page } from '@playwright/test'
import { orderBy } from '../../../backend/data/orderSeed'
import { remember } from '../../../tests/fixtures'
import type { Bench } from '../bench'
import { HOT_PRODUCTS, restOnHome, timeToNextPage } from '../gestures'
import { inMs, inTurns, median } from '../rounds'
import { picturesOnScreen, timeToContent } from './start'

const TOP_PAGE = '.page:not([inert])'
const tab = (place: number) => `${TOP_PAGE} .tab-bar button:nth-child(${place})`
const figure = (place: number) => `${TOP_PAGE} [aria-label=我的账户] button:nth-child(${place})`

/** The photos of the order on top of the list. */
const toPhotos = [tab(3), `${TOP_PAGE} .order-card .h-btn.main`]
const toCommunity = [tab(4), '#/communityIndex']

/**
 * What the customer taps, one page after the other, and what the last one is opened for. Its pictures can still
 * be loading. The community is opened by its address, since it is marketing that leads there.
 */
const PAGES: Record<string, { taps: string[]; content: string }> = {
  'all products': { taps: [tab(2)], content: '.columns .column' },
  'a product': { taps: [HOT_PRODUCTS], content: 'h1' },
  'the free times': {
    taps: [HOT_PRODUCTS, `${TOP_PAGE} .bottom-bar .h-btn:last-child`, '[role=dialog] .bottom-bar .h-btn'],
    content: '.slots button',
  },
  'the orders': { taps: [tab(3)], content: '.order-card' },
  'the profile': { taps: [tab(4)], content: '[aria-label=会员卡]' },
  'the photos of an order': { taps: toPhotos, content: '.card' },
  'its first photo': { taps: toPhotos, content: '.card:has(.shown)' },
  'the community': { taps: toCommunity, content: '.official' },
  'its first post by a customer': { taps: toCommunity, content: '.post-card' },
  'the coupons': { taps: [tab(4), figure(1)], content: '.coupon' },
  'the gift cards': { taps: [tab(4), figure(4)], content: '[role=tab]' },
}

const PAUSE = 5000

/** How long customers wait for a page on a slow network, compared with the start. The goal is 0.2 at most. */
export default async function ({ backend, onPhone }: Bench) {
  backend.chain.orders = [orderBy(backend.chain, 'nothing to ask, many photos')]
  const pictures = await onPhone(page => restOnHome(page, backend.url).then(() => picturesOnScreen(page)))
  const addresses = pictures.map(({ src }) => src)

  async function visit(page: Page, { taps, content }: (typeof PAGES)[string]) {
    await remember(page.context(), { login_token: 'account-1', guideData: { community: true } })
    await restOnHome(page, backend.url)
    // customers look at a page before the next tap; on a slow network, the likely next ones need these seconds
    await page.waitForTimeout(PAUSE)
    for (const tap of taps.slice(0, -1)) {
      await page.locator(tap).first().click()
      await page.waitForTimeout(PAUSE)
    }
    return timeToNextPage(page, { tap: taps.at(-1), content })
  }

  const slowNetwork = { slowNetwork: true, inCity: true }
  const [start, ...times] = await inTurns(
    () => onPhone(page => timeToContent(page, backend.url, addresses, HOT_PRODUCTS), slowNetwork),
    ...Object.values(PAGES).map(way => () => onPhone(page => visit(page, way), slowNetwork)),
  )
  const shares = times.map(each => `${(median(each) / median(start)).toFixed(2)} of the start, ${inMs(each)}`)
  return {
    'the start': inMs(start),
    ...Object.fromEntries(Object.keys(PAGES).map((name, at) => [name, shares[at]])),
  }
}
