import { claimable, type CompanyBenefit, vouchersOf } from '../../src/studio/company/records'
import type { CouponType } from '../../src/studio/coupon/records'
import { type Benefit, COMPANY_ORDERS } from '../data/company'
import type { Customer } from '../data/customers'
import { addGiftMoney } from '../data/giftMoney'
import { DAY, timeText } from '../data/times'
import { customerOf, Refusal, type Replies } from '../reply'
import { takeSmsCode } from './login'

export const company: Replies = {
  'GET /notify/getEmailCode': ({ chain, data }) => {
    if (!data.email?.includes('@')) throw new Refusal('请填写正确的邮箱')
    chain.codesSentTo.add(data.email)
    return true
  },
  'POST /business/customer/account/check_code': call => {
    const customer = customerOf(call)
    benefitsOf(call.data.order_no)
    takeSmsCode(call, call.data.account, call.data.code)
    customer.companyOrders.push(call.data.order_no)
    return true
  },
  'GET /business/customer/account/is_checked': call =>
    customerOf(call).companyOrders.includes(call.data.order_no),

  'GET /business/customer/preferential': ({ data }): CompanyBenefit[] => benefitsOf(data.order_no),
  'POST /business/customer/preferential/receive': call => {
    const customer = customerOf(call)
    const { order_no: orderNo, items } = call.data
    if (!customer.companyOrders.includes(orderNo)) throw new Refusal('请先验证您的企业账号')
    if (customer.companyClaims.includes(orderNo)) throw new Refusal('您已经领取过了')

    const ids = (items as CompanyBenefit[]).map(item => item.create_log_id)
    const asked = benefitsOf(orderNo).filter(({ create_log_id }) => ids.includes(create_log_id))
    const [benefit, ...others] = claimable(asked)
    if (!benefit || others.length) throw new Refusal('请选择一项福利')
    const granted = [benefit, ...vouchersOf(benefit, asked)]
    for (const item of asked.filter(item => granted.includes(item))) grantBenefit(customer, item)
    customer.companyClaims.push(orderNo)
    return true
  },
}

const COUPON_TYPES: Record<string, CouponType> = { product_card: 'product_coupon', ds_repair: 'ds_repair' }

function grantBenefit(customer: Customer, { type, create_log_id, name, money, spuIds }: Benefit) {
  if (type === 'gift_card') return addGiftMoney(customer, { corporate: money })
  customer.coupons.unshift({
    couponId: create_log_id!,
    name,
    type: COUPON_TYPES[type],
    discount: type === 'coupon' ? money : 0,
    spuIds,
    stopUsage: timeText(Date.now() + 90 * DAY),
  })
}

function benefitsOf(orderNo: string) {
  const order = COMPANY_ORDERS.find(order => order.orderNo === orderNo)
  if (!order) throw new Refusal('没有找到这个企业订单')
  return order.benefits
}
