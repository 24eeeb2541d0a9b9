import { COMPANY_ORDER } from '../data/company'
import { DAY, timeText } from '../data/times'
import { customerOf, Refusal, type Replies } from '../reply'
import { checkSmsCode } from './login'

/** Companies give their people a share of what they have ordered. */
export const company: Replies = {
  'GET /notify/getEmailCode': ({ data }) => {
    if (!data.email?.includes('@')) throw new Refusal('请填写正确的邮箱')
    return true
  },
  'POST /business/customer/account/check_code': call => {
    const customer = customerOf(call)
    checkOrder(call.data.order_no)
    checkSmsCode(call.data.code)
    customer.companyOrders.push(call.data.order_no)
    return true
  },
  'GET /business/customer/account/is_checked': call =>
    customerOf(call).companyOrders.includes(call.data.order_no),

  'GET /business/customer/preferential': ({ data }) => {
    checkOrder(data.order_no)
    return COMPANY_ORDER.benefits
  },
  'POST /business/customer/preferential/receive': call => {
    const { companyOrders, coupons } = customerOf(call)
    if (!companyOrders.includes(call.data.order_no)) throw new Refusal('请先验证您的企业账号')
    const ids = call.data.items.map((item: { create_log_id: number }) => item.create_log_id)
    if (coupons.some(({ couponId }) => ids.includes(couponId))) throw new Refusal('您已经领取过了')
    for (const benefit of COMPANY_ORDER.benefits.filter(({ create_log_id }) => ids.includes(create_log_id))) {
      coupons.push({
        couponId: benefit.create_log_id,
        name: benefit.name,
        discount: benefit.money,
        stopUsage: timeText(Date.now() + 90 * DAY),
      })
    }
    return { msg: '领取成功' }
  },
}

function checkOrder(orderNo: string) {
  if (orderNo !== COMPANY_ORDER.orderNo) throw new Refusal('没有找到这个企业订单')
}
