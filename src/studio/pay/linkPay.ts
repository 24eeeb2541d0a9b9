import { openAddress } from '@/core/address'
import { unlessLeft } from '@/core/navigation/presence'
import { untilKnown } from '@/core/untilKnown'
import type { PayOrder } from '../order/creation'
import { useUser } from '../user/store'
import { alipayCashierAddress } from './addresses'
import { closePayOrdersApi, createPayOrderApi, getPaySignApi, payLinkDoApi } from './api'
import { weChatPayH5 } from './bridges'
import { PAY_METHODS, type PayMethod } from './records'

/** WeChat pays on the page. Alipay opens another page, so the result is unknown here. */
export type PayOutcome = 'paid' | 'left'

interface PayRequest {
  orders: PayOrder[]
  payMoney: number
  type: PayMethod
  /** Continues an existing pay code. */
  payCode?: string
  sendUrlStaffId?: number
  payUrlCreateTime?: string
}

/** Closes earlier pay codes and pays with a new one. */
export async function payOrder({ type, payCode, ...request }: PayRequest): Promise<PayOutcome> {
  const { payType } = PAY_METHODS[type]
  const isMulti = request.orders.length > 1
  if (!payCode) await unlessLeft(closeEarlierCodes(request.orders))
  const code =
    payCode ?? (await unlessLeft(createPayOrderApi({ ...request, payType, openId: useUser().base.openId })))
  return PAY_BY_CODE[type](code, isMulti)
}

/** Codes that are closed late would take the new one with them. So without an answer, there is no new one. */
const closeEarlierCodes = (orders: PayOrder[]) =>
  untilKnown(
    `order-${orders[0].orderNum}`,
    () => closePayOrdersApi(orders),
    async () => false,
  )

const PAY_BY_CODE: Record<PayMethod, (code: string, isMulti: boolean) => Promise<PayOutcome>> = {
  async wx(code, isMulti) {
    const sign = getPaySignApi({
      code,
      paymentType: PAY_METHODS.wx.payType,
      type: isMulti ? 'multi' : 'single',
      paymentExtend: '{}',
    })
    await weChatPayH5(await unlessLeft(sign))
    return 'paid'
  },
  alipay: async (code, isMulti) => leaveFor(alipayCashierAddress(code, isMulti ? 'multi' : undefined)),
}

/** Pays the orders of a payment link. */
export const payLink = (code: string, type: PayMethod) => PAY_LINK[type](code)

const PAY_LINK: Record<PayMethod, (code: string) => Promise<PayOutcome>> = {
  async wx(code) {
    const paymentExtend = JSON.stringify({ wechat_open_id: useUser().base.openId })
    const sign = payLinkDoApi({ code, paymentType: PAY_METHODS.wx.payType, paymentExtend })
    await weChatPayH5(await unlessLeft(sign))
    return 'paid'
  },
  alipay: async code => leaveFor(alipayCashierAddress(code, 'paymentLink')),
}

function leaveFor(address: string): PayOutcome {
  openAddress(address)
  return 'left'
}
