import type { Replies } from '../reply'
import { account } from './account'
import { cart } from './cart'
import { city } from './city'
import { community } from './community'
import { company } from './company'
import { home } from './home'
import { login } from './login'
import { medals } from './medals'
import { member } from './member'
import { orders } from './orders'
import { rewards } from './rewards'
import { services } from './services'

/** Every call that the stand-in answers. A new area joins here. */
export const areas: Replies = {
  ...account,
  ...cart,
  ...city,
  ...community,
  ...company,
  ...home,
  ...login,
  ...medals,
  ...member,
  ...orders,
  ...rewards,
  ...services,
}
