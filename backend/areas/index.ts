import type { Replies } from '../reply'
import { account } from './account'
import { album } from './album'
import { appointments } from './appointments'
import { bookingActivities } from './bookingActivities'
import { cart } from './cart'
import { catalogue } from './catalogue'
import { checkout } from './checkout'
import { city } from './city'
import { community } from './community'
import { company } from './company'
import { coupon } from './coupon'
import { crop } from './crop'
import { detail } from './detail'
import { faq } from './faq'
import { giftCards } from './giftCards'
import { giftCardShop } from './giftCardShop'
import { home } from './home'
import { invoices } from './invoices'
import { landing } from './landing'
import { login } from './login'
import { marketing } from './marketing'
import { medals } from './medals'
import { member } from './member'
import { olderCatalogue } from './olderCatalogue'
import { orderList } from './orderList'
import { orders } from './orders'
import { packages } from './package'
import { phoneChange } from './phoneChange'
import { photos } from './photos'
import { pay } from './pay'
import { pickUp } from './pickUp'
import { preparation } from './preparation'
import { product } from './product'
import { rating } from './rating'
import { refunds } from './refunds'
import { reservation } from './reservation'
import { rewards } from './rewards'
import { seasons } from './seasons'
import { services } from './services'
import { storeFilters } from './storeFilters'
import { storePage } from './storePage'
import { storePlans } from './storePlans'
import { storeTimes } from './storeTimes'
import { surveys } from './surveys'

/** All calls that the stand-in answers. Add a new area here. */
export const areas: Replies = {
  ...account,
  ...album,
  ...appointments,
  ...bookingActivities,
  ...cart,
  ...catalogue,
  ...checkout,
  ...city,
  ...community,
  ...company,
  ...coupon,
  ...crop,
  ...detail,
  ...faq,
  ...giftCards,
  ...giftCardShop,
  ...home,
  ...invoices,
  ...landing,
  ...login,
  ...marketing,
  ...medals,
  ...member,
  ...olderCatalogue,
  ...orderList,
  ...orders,
  ...packages,
  ...phoneChange,
  ...photos,
  ...pay,
  ...pickUp,
  ...preparation,
  ...product,
  ...rating,
  ...refunds,
  ...reservation,
  ...rewards,
  ...seasons,
  ...services,
  ...storeFilters,
  ...storePage,
  ...storePlans,
  ...storeTimes,
  ...surveys,
}
