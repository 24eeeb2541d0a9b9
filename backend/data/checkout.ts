import type { PopupReply, ResourceReply } from '../../src/studio/home/records'
import type { Tour } from '../pages/tours'
import { COUPON_CODES } from './coupons'

/** 孕妇写真: its form asks for the week. */
export const PREGNANCY_PRODUCT = 1010

const tip = (resourceId: number, resourceName: string, more: Partial<ResourceReply>): ResourceReply => ({
  resourceId,
  resourceName,
  resourceType: 'order_confirmation_tips',
  resourceImg: '',
  resourceSort: resourceId,
  ...more,
})

export const ORDER_TIPS = [
  tip(1, '建议自带一件合身的衬衫，门店也备有西装。', { productIds: [100401, 100402, 100403] }),
  tip(2, '想带宠物或自己的道具，请先和门店说一声。', {
    productIds: [100801, 100802],
    resourceScene: 'call_store_phone',
  }),
  tip(3, '套餐里的产品需要在同一天拍完。', { packageIds: [7011, 7012, 7021] }),
]

export const RISK_NOTICE: PopupReply = {
  popupId: 1,
  popupName: '账号异常提醒',
  popupImg: '',
  popupScene: 'orderPay',
  jump: { content: '您的账号近期为多人代下订单。会员权益仅限本人使用，请勿转售。', url: '/official/' },
}

export const checkoutTour: Tour = {
  title: 'Checkout and payment',
  rows: chain => [
    { what: "何青: a company's gift card and a special coupon", value: '13800000011' },
    { what: '夏同学: a student', value: '13800000012' },
    { what: "凌店长: an employee's coupon", value: '13800000013' },
    { what: '荣小姐: the risk notice', value: '13800000014' },
    ...Object.entries(COUPON_CODES).map(([code, { name }]) => ({
      what: `Coupon code: ${name}`,
      value: code,
    })),
    ...chain.payLinks.map(({ label, code, info }) => ({
      what: label,
      link: `/#/${info.enterprise_name ? 'businessPayment' : 'gatewayPayment'}?code=${code}`,
    })),
    ...chain.groupOrders.map(({ label, code }) => ({ what: label, link: `/#/unloginPayment/group/${code}` })),
    ...chain.offlineOrders.map(({ label, code }) => ({
      what: label,
      link: `/#/unloginPayment/offline/${code}`,
    })),
  ],
}
