/** How an order's photos are delivered, besides the photos themselves. */
export interface Delivery {
  /** The short confirmation replaces the rating: 'ask' until it is given, 'skip' when not wanted. */
  shortForm?: 'ask' | 'skip'
  viewedOnline?: boolean
  /** The customer may show the photos in the community. */
  isShare?: boolean
  /** Prints come from a locker (1), by post (2) or at a store (3). */
  takePhotoType?: 1 | 2 | 3
  /** The customer can still ask for changes. */
  canModify?: boolean
  /** Marketing pictures float over the photos. */
  hasFloats?: boolean
  /** Both have become members as a couple, and the app has not announced it yet. */
  coupleNews?: boolean
}
