import { createAppeals } from './appeals'
import type { BuyerPostReply } from '../../src/studio/product/records'
import { createInbox } from './inbox'
import { createCities } from './cities'
import { createCustomers } from './customers'
import { createDiscounts } from './discounts'
import { seedGiftCards } from './giftCards'
import { seedInvoices } from './invoices'
import { createOrders } from './createOrders'
import { createGroupOrders, createOfflineOrders, createPayLinks, type PayCode } from './payLinks'
import { createPhotoOrders, createShares } from './photoOrders'
import { withPoints } from './members'
import { createRewards } from './rewards'
import { createPosts } from './posts'
import { createPostOrders } from './postSeed'
import { createPackages } from './packages'
import { createProducts } from './products'
import { STAFF_LINK_TOKEN } from './staffRules'
import { createStores } from './stores'
import { createCampaigns } from './marketing'

/** One small studio chain with consistent data. Every back end gets its own, with times relative to now. */
export function createChain(now = Date.now()) {
  const products = createProducts()
  const orders = [
    ...createOrders(now, products),
    ...createPhotoOrders(now, products),
    ...createPostOrders(now, products),
  ]
  const customers = createCustomers(now).map(customer => withPoints(customer, now))
  return {
    cities: createCities(),
    stores: createStores(now),
    customers,
    giftCards: seedGiftCards(now, customers, orders),
    /** Never used again for new accounts. */
    cancelledUserIds: [] as number[],
    appeals: createAppeals(),
    /** Phone numbers and e-mail addresses that a code was sent to. */
    codesSentTo: new Set<string>(),
    /** Upload tokens, and the uploaded pictures by key. */
    uploads: {
      tokens: new Set<string>(),
      files: new Map<string, { bytes: Buffer<ArrayBuffer>; type: string }>(),
    },
    products,
    packages: createPackages(),
    discounts: createDiscounts(now),
    orders,
    posts: createPosts(now, orders),
    invoices: seedInvoices(now, orders),
    shares: createShares(orders),
    /** Ids of deleted posts are not used again. */
    lastPostId: 1000,
    payLinks: createPayLinks(now),
    groupOrders: createGroupOrders(),
    offlineOrders: createOfflineOrders(),
    payCodes: new Map<string, PayCode>(),
    /** All payments; `service` is "none" when nothing was due. */
    payments: [] as { orderNum: string; amount: number; service: string }[],
    /** Posts on product pages since the start, newest first. */
    buyerPosts: [] as BuyerPostReply[],
    rewards: createRewards(),
    campaigns: createCampaigns(),
    subscriptions: new Set<string>(),
    /** Requests for company shoots. */
    shootRequests: [] as { uniqueId: number }[],
    /** Forms of the wedding line's guests. */
    guests: [] as object[],
    inbox: createInbox(),
    /** User ids by login token. */
    sessions: new Map([[STAFF_LINK_TOKEN, 1]]),
  }
}

export type Chain = ReturnType<typeof createChain>
