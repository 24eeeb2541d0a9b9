import type { Chain } from '../data'
import { checkoutTour } from '../data/checkout'
import { PASSWORD, SMS_CODE } from '../data/customers'
import { photoTour } from '../data/photoOrders'
import { accountTour } from './accountTour'
import { bookingTour } from './bookingTour'
import { giftCardTour } from './giftCardTour'
import { invoiceTour } from './invoiceTour'
import { membershipTour } from './membership'
import { orderTour } from './orderDesk'
import { serviceTour } from './serviceTour'
import { communityTour } from './communityTour'
import { seasonTour } from './seasonTour'

/** A section of the front page. */
export interface Tour {
  title: string
  rows: (chain: Chain) => { what: string; value?: string; link?: string }[]
}

const customers: Tour = {
  title: 'Customers',
  rows: chain => [
    ...chain.customers.map(({ profile }) => ({ what: profile.name, value: profile.phone })),
    { what: 'A new customer', value: 'any other phone number' },
    { what: 'Every SMS code', value: SMS_CODE },
    { what: 'Every password', value: PASSWORD },
  ],
}

/** An area that has codes or links to show writes its section beside its data, and joins here. */
// prettier-ignore
export const tours: Tour[] = [
  customers,
  photoTour,
  membershipTour,
  checkoutTour,
  accountTour,
  bookingTour,
  orderTour,
  serviceTour,
  communityTour,
  seasonTour,
  giftCardTour,
  invoiceTour,
]
