/**
 * Codes of refusals that pages handle with a dialog or another page. The request layer shows no message for
 * them.
 */

// accounts
export const TOKEN_NOT_BIND = 54089748484
export const TEMP_TOKEN_TIME_OUT = 54089748485
export const TOKEN_TIME_OUT = 54089748486
/** A number from the main gateway, a text from the business gateway. */
export const PHONE_IS_REGISTERED = '101201002'

// orders
export const ORDER_IS_BOUND = 43369111558
export const PRICE_CHANGES_WITH_TIME = 43369112104
export const PRICE_CHANGES_WITH_STORE = 43369112105
export const TOO_MANY_PRODUCTS = 'S044RES004'

// rewards for points
export const REWARD_WITHDRAWN = 43520180227
export const REWARD_OFF_SALE = 43520180230
export const REWARD_SOLD_OUT = 43520180231
export const REWARD_NEEDS_LEVEL = 43520180233
export const REWARD_TAKEN_ALREADY = 43520180240
export const POINTS_UNDER_REVIEW = 43520180245

/** Also without a message. Their meaning is only known to the services. */
const UNDOCUMENTED = [
  // accounts
  ...[54089748483, 54089764869, 54106525702],
  // orders
  ...[43369365507, 43369168898],
  ...['S033ORD001', 'S033ORD004', 'S033ORD005', 'S033ORD006', 'S033ORD007', 'S033ORD008', 'S033ORD009'],
  'S033ORD0010',
  // members
  ...[43520118786, 43520122889, 43520122907, 43520135170, 43520135171, 43520135173],
  // other services
  ...[44342181889, 44342181890],
]

const SILENT = new Set<number | string>([
  TOKEN_NOT_BIND,
  TEMP_TOKEN_TIME_OUT,
  TOKEN_TIME_OUT,
  PHONE_IS_REGISTERED,
  Number(PHONE_IS_REGISTERED),
  ORDER_IS_BOUND,
  PRICE_CHANGES_WITH_TIME,
  PRICE_CHANGES_WITH_STORE,
  TOO_MANY_PRODUCTS,
  REWARD_WITHDRAWN,
  REWARD_OFF_SALE,
  REWARD_SOLD_OUT,
  REWARD_NEEDS_LEVEL,
  REWARD_TAKEN_ALREADY,
  POINTS_UNDER_REVIEW,
  ...UNDOCUMENTED,
])

export const isSilentCode = (code: number | string) => SILENT.has(code)
