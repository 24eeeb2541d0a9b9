import type { InvoiceState, InvoiceTitleData } from '../../src/studio/invoice/records'
import { sumMoney } from '../../src/core/money'
import { giftTotal } from './giftMoney'
import type { Order } from './orders'
import { DAY, timeText } from './times'

export interface Invoice {
  invoiceId: number
  userId: number
  orderNos: string[]
  status: InvoiceState
  name: string
  taxnum?: string
  money: number
  date: string
  phone?: string
  email?: string
  message?: string
  isOnPaper?: boolean
  files?: 'both' | 'pdf'
  /** When a new invoice and its files are complete. */
  readyAt?: number
}

/** 城西店 writes its invoices on paper. */
export const PAPER_STORES = [102]

/** Invented companies for the title search. */
export const REGISTER = [
  '杭州云杉岭科技有限公司',
  '杭州云杉岭文化传媒有限公司',
  '上海云杉岭贸易有限公司',
  '杭州青石巷设计有限公司',
  '杭州半亩塘茶业有限公司',
  '宁波晚潮生物流有限公司',
  '苏州檐下雨纺织有限公司',
  '北京槐序里图书有限公司',
  '深圳橘子洲头电子有限公司',
  '广州榕荫下餐饮有限公司',
  '成都竹影斜动画有限公司',
  '南京梧桐絮建筑事务所',
].map((name, index) => ({ name, code: `C${101 + index}`, taxNum: `91330100MA2QH${1001 + index}X` }))

/** Without gift-card money, which is not invoiced. */
export const invoiceMoneyOf = (order: Order) => sumMoney(order.realMoney, -giftTotal(order.giftMoney))

export const canInvoice = (order: Order) =>
  ['wait_shooting', 'working', 'finished'].includes(order.status) &&
  !order.invoiceId &&
  invoiceMoneyOf(order) > 0

const [, , , DESIGNERS, TEA_HOUSE] = REGISTER
const COMPANY = { name: DESIGNERS.name, taxnum: DESIGNERS.taxNum, email: 'caiwu@qingshixiang.example' }
const PERSON = { name: '林小满', phone: '13800000001' }

/** The invoices of 林小满, newest first, by order label. */
const HISTORY: [string, Pick<Invoice, 'status' | 'name'> & Partial<Invoice>][] = [
  ['not rated', { ...COMPANY, status: 'complete', files: 'both', message: '员工形象照' }],
  ['not rated, viewed online', { ...PERSON, status: 'complete', files: 'pdf' }],
  ['short form', { ...COMPANY, status: 'wait_write' }],
  ['short form without its sheet', { ...PERSON, status: 'pendding' }],
  ['rated, service open', { ...COMPANY, status: 'manual', isOnPaper: true }],
  ['gold line', { ...COMPANY, status: 'fail' }],
  ['couple, with news', { ...PERSON, status: 'invalid' }],
]

const createTitles = (): (InvoiceTitleData & { userId: number })[] => {
  const bare = {
    userId: 1,
    taxNum: '',
    registerAddress: '',
    registerPhone: '',
    openBankName: '',
    bankAccountNo: '',
  }
  const company = ({ name, taxNum }: (typeof REGISTER)[number]) =>
    ({ ...bare, invoiceTitleType: 'company', invoiceTitleName: name, taxNum }) as const
  return [
    {
      ...company(DESIGNERS),
      invoiceTitleId: 1,
      registerAddress: '杭州市西湖区青石巷 18 号',
      registerPhone: '0571-0000000',
      openBankName: '湖山银行西湖支行',
      bankAccountNo: '6200000000000018',
      isDefault: 1,
    },
    { ...company(TEA_HOUSE), invoiceTitleId: 2, isDefault: 0 },
    { ...bare, invoiceTitleId: 3, invoiceTitleType: 'person', invoiceTitleName: '林小满', isDefault: 0 },
  ]
}

/** Also marks orders as invoiced or as retakes. */
export function seedInvoices(now: number, orders: Order[]) {
  const labelled = (label: string) => orders.find(order => order.label === label)!
  labelled('complete').retake = { orderId: labelled('retake').orderId, isUnderWay: true }
  labelled('no posters, one retaken').retake = {
    orderId: labelled('retake, finished').orderId,
    isUnderWay: false,
  }

  const issued = HISTORY.map(([label, facts], index): Invoice => {
    const order = labelled(label)
    const invoiceId = HISTORY.length - index
    // after a failure, the customer can ask for another one
    if (facts.status !== 'fail') order.invoiceId = invoiceId
    return {
      invoiceId,
      userId: order.userId,
      orderNos: [order.orderNo],
      money: invoiceMoneyOf(order),
      date: timeText(now - (index + 1) * 9 * DAY),
      ...facts,
    }
  })
  const titles = createTitles()
  return { issued, titles, lastTitleId: titles.length }
}
