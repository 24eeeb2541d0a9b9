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
import { withStanding } from './members'
import { createRewards } from './rewards'
import { createPosts } from './posts'
import { createPostOrders } from './postSeed'
import { createPackages } from './packages'
import { createProducts } from './products'
import { STAFF_LINK_TOKEN } from './staffRules'
import { createStores } from './stores'
import { createCampaigns } from './marketing'

/** One small studio chain whose parts fit together. Every back end has its own, with times relative to now. */
export function createChain(now = Date.now()) {
  const products = createProducts()
  const orders = [
    ...createOrders(now, products),
    ...createPhotoOrders(now, products),
    ...createPostOrders(now, products),
  ]
  const customers = createCustomers(now).map(customer => withStanding(customer, now))
  return {
    cities: createCities(),
    stores: createStores(now),
    customers,
    giftCards: seedGiftCards(now, customers, orders),
    /** The ids of cancelled accounts, which nobody gets again. */
    cancelledUserIds: [] as number[],
    appeals: createAppeals(),
    /** The tokens that were issued for uploads, and the pictures that came, by key. */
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
    /** A new post never gets the id of a deleted one. */
    lastPostId: 1000,
    payLinks: createPayLinks(now),
    groupOrders: createGroupOrders(),
    offlineOrders: createOfflineOrders(),
    payCodes: new Map<string, PayCode>(),
    /** Every payment that was taken; the service is "none" where nothing was due. */
    payments: [] as { orderNum: string; amount: number; service: string }[],
    /** What customers have published on product pages since the start, the newest first. */
    buyerPosts: [] as BuyerPostReply[],
    rewards: createRewards(),
    campaigns: createCampaigns(),
    /** Who has subscribed to which notice. */
    subscriptions: new Set<string>(),
    /** What companies want photographed. */
    shootRequests: [] as { uniqueId: number }[],
    /** What guests of the wedding line have told of themselves. */
    guests: [] as object[],
    inbox: createInbox(),
    /** Login tokens, and whom they stand for. */
    sessions: new Map([[STAFF_LINK_TOKEN, 1]]),
  }
}

export type Chain = ReturnType<typeof createChain>
