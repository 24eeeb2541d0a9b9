import { openAddress } from '@/core/address'
import { unlessLeft } from '@/core/navigation/presence'
import type { PayOrder } from '../order/creation'
import { useUser } from '../user/store'
import { webCashierAddress } from './addresses'
import { closePayOrdersApi, createPayOrderApi, getPaySignApi, payLinkDoApi } from './api'
import { weChatPayH5 } from './bridges'
import { PAY_TYPES, type PayMethod } from './records'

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
  const payType = PAY_TYPES[type]
  const isMulti = request.orders.length > 1
  if (!payCode) await unlessLeft(closePayOrdersApi(request.orders))
  const code =
    payCode ?? (await unlessLeft(createPayOrderApi({ ...request, payType, openId: useUser().base.openId })))

  if (type === 'alipay') return leaveFor(webCashierAddress(code, isMulti ? 'multi' : undefined))
  const sign = getPaySignApi({
    code,
    paymentType: payType,
    type: isMulti ? 'multi' : 'single',
    paymentExtend: '{}',
  })
  await weChatPayH5(await unlessLeft(sign))
  return 'paid'
}

/** Pays the orders of a payment link. */
export async function payLink(code: string, type: PayMethod): Promise<PayOutcome> {
  if (type === 'alipay') return leaveFor(webCashierAddress(code, 'paymentLink'))
  const paymentExtend = JSON.stringify({ wechat_open_id: useUser().base.openId })
  await weChatPayH5(await unlessLeft(payLinkDoApi({ code, paymentType: PAY_TYPES.wx, paymentExtend })))
  return 'paid'
}

function leaveFor(address: string): PayOutcome {
  openAddress(address)
  return 'left'
}
