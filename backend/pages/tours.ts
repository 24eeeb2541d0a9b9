import { PASSWORD, SMS_CODE } from '../data/customers'
import { accountTour } from './accountTour'
import { bookingTour } from './bookingTour'
import { checkoutTour } from './checkoutTour'
import { giftCardTour } from './giftCardTour'
import { invoiceTour } from './invoiceTour'
import { membershipTour } from './membership'
import { orderTour } from './orderDesk'
import { olderCatalogueTour } from '../data/olderCatalogue'
import { photoTour } from './photoTour'
import type { Tour } from './sections'
import { serviceTour } from './serviceTour'
import { communityTour } from './communityTour'
import { seasonTour } from './seasonTour'

const customers: Tour = {
  title: 'Customers',
  rows: chain => [
    ...chain.customers.map(({ profile }) => ({ what: profile.name, value: profile.phone })),
    { what: 'A new customer', value: 'any other phone number' },
    { what: 'Every SMS code', value: SMS_CODE },
    { what: 'Every password', value: PASSWORD },
  ],
}

/** Add the section of a new area here. */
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
  olderCatalogueTour,
]
