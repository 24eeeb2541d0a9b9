import { COUPON_CODES } from '../data/coupons'
import type { Tour } from './sections'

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
