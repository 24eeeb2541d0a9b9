import { tokenFor, withQuery } from '@/core/address'
import { getToken } from '@/core/session'
import { settings } from '@/core/settings'
import { now } from '@/core/time'
import { miniProgramLink } from '../links/miniPrograms'
import type { PayOrder } from '../order/creation'

/** The page of both payment mini programs. */
export const PAYMENT_PAGE = '/pagesA/appSupporter/Payment/index'
/** The payment page for an app that runs inside WeChat's or Alipay's browser. */
const REPAYMENT_PAGE = 'pagesA/payment/repayment'

export interface HandOver {
  orders: PayOrder[]
  /** `isSplitPay` of the new orders, as the back end sent it. A text when it comes from a link. */
  isSplit: boolean | string
  /** Default: the stored token. */
  token?: string
}

const encoded = (orders: PayOrder[]) => encodeURIComponent(JSON.stringify(orders))
const tokenTo = (receiver: string, token?: string) => encodeURIComponent(token || tokenFor(receiver))

const queryFor = (receiver: string, { orders, isSplit, token }: HandOver) =>
  `payOrders=${encoded(orders)}&isSplit=${encodeURIComponent(isSplit)}&xStreamId=${tokenTo(receiver, token)}`

/** For the shell, which opens WeChat itself: no other site gets the token. */
export const wechatQuery = (handOver: HandOver) =>
  queryFor('', { ...handOver, token: handOver.token || getToken() })

export const wechatAddress = (handOver: HandOver) =>
  miniProgramLink('zeva_app', PAYMENT_PAGE, queryFor(settings.urlSchemePage, handOver))

export function alipayAddress(handOver: HandOver) {
  const { alipayStartApp, alipayAppId } = settings
  const query = encodeURIComponent(queryFor(alipayStartApp, handOver))
  return `${alipayStartApp}?appId=${alipayAppId}&page=${PAYMENT_PAGE}&query=${query}`
}

export const wechatRepayAddress = (orders: PayOrder[]) =>
  miniProgramLink(
    'zeva_app',
    `/${REPAYMENT_PAGE}`,
    `isSplit=1&payOrders=${encoded(orders)}&xStreamId=${tokenTo(settings.urlSchemePage)}`,
  )

export const alipayRepayAddress = (handOver: HandOver, appId = settings.alipayAppId) =>
  withQuery(settings.alipayStartApp, {
    appId,
    page: `${REPAYMENT_PAGE}?${queryFor(settings.alipayStartApp, handOver)}`,
  })

const ownAddress = () => location.origin + location.pathname
const cashierAt = (base: string, query: string) => `${base}?t=${now()}#/alipay?${query}`
const codeQuery = (code: string) =>
  `code=${encodeURIComponent(code)}&backUrl=${encodeURIComponent(`${ownAddress()}#/home/orderList`)}`

/** Alipay's web cashier on the mobile site. It returns to the orders tab. */
export const alipayCashierAddress = (code: string, kind?: 'paymentLink' | 'multi') =>
  cashierAt(`${settings.alipayCashier}/index.html`, codeQuery(code) + (kind ? `&${kind}=1` : ''))

/** The same cashier, for a site that serves it at this app's own address. Only `H5Pay` uses it. */
export const sameSiteCashierAddress = ({ orders, isSplit }: HandOver, code = '') =>
  cashierAt(
    ownAddress(),
    isSplit
      ? `multi=1&isSplitPay=1&payOrders=${encoded(orders)}&xStreamId=${tokenTo(ownAddress())}`
      : codeQuery(code),
  )
