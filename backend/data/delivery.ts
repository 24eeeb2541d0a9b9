/** What comes with the finished photos of an order, beside them. */
export interface Delivery {
  /** The short confirmation stands in for the rating: 'ask' until it is given, 'skip' where none is wanted. */
  shortForm?: 'ask' | 'skip'
  /** The photos were first viewed online. */
  viewedOnline?: boolean
  /** The order takes part in showing photos in the community. */
  isShare?: boolean
  /** How the prints come: 1 from a locker, 2 by post, 3 at a store. */
  takePhotoType?: 1 | 2 | 3
  /** The store still takes wishes for changes. */
  canModify?: boolean
  /** Pictures float over its photos. */
  hasFloats?: boolean
  /** The two have become members as a couple, and not heard of it yet. */
  coupleNews?: boolean
}
