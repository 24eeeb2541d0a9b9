import type { GroupOrderReply } from '../../src/studio/order/group'
import type { PayOrderType } from '../../src/studio/order/vocabulary'
import type { PayLinkReply } from '../../src/studio/pay/records'
import { article, PICTURES, scene } from './pictures'
import { DAY, dayAt, timeText } from './times'

/** A payment link that an employee sends. `label` names its case on the front page. */
export interface PayLink {
  label: string
  code: string
  info: PayLinkReply
}

export interface GroupOrder extends GroupOrderReply {
  label: string
  /** Replaces the order number in the link. */
  code: string
}

export interface OfflineOrder {
  label: string
  code: string
  orderNo: string
  status: 'no_pay' | 'paid'
  name: string
  money: number
  realMoney: number
}

/** The orders of one payment attempt. */
export interface PayCode {
  orders: { orderNum: string; orderType: PayOrderType }[]
  userId: number
  isClosed?: boolean
}

export const LINK_STORE = { storeId: 101, storeName: '湖畔店' }

export function createPayLinks(now: number): PayLink[] {
  const business = (payment_link_status: string): PayLinkReply => ({
    payment_link_status,
    enterprise_name: '杭州青山科技有限公司',
    account_name: '员工形象照专户',
    pay_money: '5000.00',
  })
  const portrait = {
    product_image: PICTURES + scene('cool/xiaotang', 'square'),
    product_name: '职业形象照-经典灰',
    product_money: '339.00',
    jxjy_service: [{ jxjy_name: '加修 2 张' }],
  }
  const order: PayLinkReply = {
    payment_link_status: 'wait_pay',
    type: 'order',
    user_name: '林小满',
    user_birthday: '1996-05-21 00:00:00',
    user_sex: 'female',
    reserve_time: timeText(dayAt(now + DAY, 6, 15)).slice(0, 16),
    store_name: LINK_STORE.storeName,
    need_paid_money: '378.90',
    order_products: [portrait],
    retail_products: [
      {
        product_image: PICTURES + article('frame', 'cool/xiaotang'),
        product_name: '原木相框',
        product_money: '39.90',
      },
    ],
  }
  const wedding = { product_image: PICTURES + scene('blush/wan+hao', 'square'), product_name: '轻婚纱-棚内' }
  return [
    { label: "A company's bill", code: 'business', info: business('wait_pay') },
    { label: "A company's bill, paid", code: 'business-paid', info: business('gateway_checked') },
    {
      label: "A company's bill, paid and not yet booked",
      code: 'business-unbooked',
      info: business('success_callback_fail'),
    },
    { label: "A company's bill, closed", code: 'business-closed', info: business('closed') },
    { label: 'An order', code: 'order', info: order },
    {
      label: 'An order of gift cards',
      code: 'gift-cards',
      info: {
        payment_link_status: 'wait_pay',
        type: 'gift_card_order',
        store_name: LINK_STORE.storeName,
        need_paid_money: 1000,
        order_products: [
          { product_image: portrait.product_image, product_name: '礼品卡 500 元 × 2', product_money: 1000 },
        ],
      },
    },
    {
      label: 'An order of the wedding line, with a free line',
      code: 'wedding',
      info: {
        ...order,
        store_type: 'dorve',
        need_paid_money: 1999,
        order_products: [
          { ...wedding, product_money: 1999 },
          { ...wedding, product_name: '手捧花', product_money: '0.00' },
        ],
        retail_products: [],
      },
    },
  ]
}

export function createGroupOrders(): GroupOrder[] {
  const states: [string, string, GroupOrder['payStatus'], boolean][] = [
    ['deposit due', 'deposit', 'no_pay', true],
    ['deposit in review', 'deposit-check', 'down_payment_check', true],
    ['balance due', 'balance', 'down_payment_pass', true],
    ['balance in review', 'balance-check', 'balance_payment_check', true],
    ['due in full', 'full', 'no_pay', false],
    ['full payment in review', 'full-check', 'full_payment_check', false],
    ['paid', 'paid', 'full_payment_pass', false],
  ]
  return states.map(([state, code, payStatus, isInstallment], index) => ({
    label: `A group order, ${state}`,
    code: `group-${code}`,
    orderNo: `QHG${8001 + index}`,
    status: payStatus === 'no_pay' ? 'no_pay' : 'wait_shooting',
    payStatus,
    isInstallment,
    money: '5180.00',
    payMoney: '4600.00',
    downPaymentMoney: isInstallment ? '1600.00' : 0,
    balancePaymentMoney: isInstallment ? '3000.00' : 0,
    outsideShotMoney: '300.00',
    ...LINK_STORE,
    businessName: '杭州青山科技有限公司',
    userName: '林小满',
    userPhone: '13800000001',
    email: 'hr@example.com',
    items: [
      {
        productId: 100401,
        productName: '职业形象照',
        productImage: PICTURES + scene('cool/xiaotang', 'square'),
        money: 259,
        num: 20,
        services: [{ serviceId: 601, name: '妆发造型' }],
      },
    ],
  }))
}

export const createOfflineOrders = (): OfflineOrder[] =>
  (['no_pay', 'paid'] as const).map((status, index) => ({
    label: `An order made in a store, ${status === 'paid' ? 'paid' : 'unpaid'}`,
    code: status === 'paid' ? 'offline-paid' : 'offline',
    orderNo: `QHO${8101 + index}`,
    status,
    name: '照片加印 10 张',
    money: 150,
    realMoney: 128.5,
  }))
