import { appealLink, AUDIT_TEXTS } from '../data/appeals'
import { COMPANY_ORDERS } from '../data/company'
import type { Tour } from './sections'

const [choice, single] = COMPANY_ORDERS
const bindLink = (orderNo: string, type: string, more = '') =>
  `/#/companyCenter/bind?bind_type=${type}&order_num=${orderNo}${more}`

export const accountTour: Tour = {
  title: 'The account',
  rows: chain => [
    { what: 'Free to change the phone number', value: '宋晚' },
    { what: 'Cannot change it: open orders', value: '林小满' },
    { what: 'Cannot change it: changed a month ago', value: '许知夏' },
    { what: 'Has no password', value: '何小舟' },
    { what: 'Appeals with a finished order', value: '顾一一', link: '/#/bindPhone/appeal' },
    { what: 'Appeals with only coupons', value: '唐果' },
    { what: 'Appeals with nothing', value: '陈大川' },
    ...chain.appeals.map(appeal => ({
      what: `The appeal of ${appeal.originalPhone}`,
      value: AUDIT_TEXTS[appeal.status],
      link: appealLink(appeal),
    })),
    ...COMPANY_ORDERS.map(({ orderNo, label }) => ({
      what: `A company order: ${label}`,
      value: 'any e-mail address, and the SMS code',
      link: bindLink(orderNo, 'email'),
    })),
    { what: 'By phone, in a partner’s red', link: bindLink(choice.orderNo, 'phone', '&bg=vazarir') },
    { what: 'By phone, in a partner’s gold', link: bindLink(single.orderNo, 'phone', '&bg=rivirudu') },
    { what: 'Crop a new avatar', link: '/#/reservationData/crop' },
    { what: 'The operator’s licences', link: '/#/qualification' },
    { what: 'How recommendations are made', link: '/#/recommendText' },
  ],
}
