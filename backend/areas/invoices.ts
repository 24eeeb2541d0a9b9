import { uniq } from 'es-toolkit'
import { sumMoney } from '../../src/core/money'
import { type InvoiceHistoryReply, type InvoiceOrderReply, toTitle } from '../../src/studio/invoice/records'
import type { Chain } from '../data'
import { canInvoice, type Invoice, invoiceMoneyOf, PAPER_STORES, REGISTER } from '../data/invoices'
import type { Order } from '../data/orders'
import { PICTURES } from '../data/pictures'
import { timeText } from '../data/times'
import { invoicePath } from '../pictures/invoice'
import { type Call, customerOf, Refusal, type Replies } from '../reply'
import { purchaseOf } from './purchaseReply'
import { ordersOf } from './ownOrders'

const WRITING_TIME = 5000

const storeOf = (chain: Chain, id: number) => chain.stores.find(({ storeId }) => storeId === id)!

function pageOf<Row>(rows: Row[], { page = 1, pageSize = 20 }: Call['data']) {
  return { data: rows.slice((page - 1) * pageSize, page * pageSize), total: rows.length }
}

function toInvoiceOrder(chain: Chain, order: Order): InvoiceOrderReply {
  const { products } = purchaseOf(chain, order)
  const { storeName, storeCityId } = storeOf(chain, order.storeId)
  return {
    id: order.orderId,
    orderNo: order.orderNo,
    invoiceMoney: invoiceMoneyOf(order).toFixed(2),
    productImage: products[0]?.productImage,
    productName: products.map(({ productName }) => productName).join('、'),
    reserveTime: order.reserveTime.slice(0, 16),
    storeId: String(order.storeId),
    storeName,
    storeCityId: String(storeCityId),
    isSubmittedRetake: !!order.retake?.isUnderWay,
    afterRetakeOrderId: order.retake?.orderId ?? null,
  }
}

function toHistoryReply(invoice: Invoice): InvoiceHistoryReply {
  const isReady = Date.now() >= (invoice.readyAt ?? Infinity)
  const files = isReady ? 'both' : invoice.files
  const file = PICTURES + invoicePath(invoice)
  return {
    invoiceId: invoice.invoiceId,
    orderId: invoice.orderNos[0],
    isNow: invoice.isOnPaper ? 0 : 1,
    taxnum: invoice.taxnum,
    status: isReady ? 'complete' : invoice.status,
    info: {
      buyername: invoice.name,
      detail: [{ price: invoice.money.toFixed(2) }],
      invoicedate: invoice.date,
      phone: invoice.phone,
      email: invoice.email,
      message: invoice.message,
      result: files && { pdfUrl: `${file}.pdf`, imgUrls: files === 'both' ? `${file}.png` : undefined },
    },
  }
}

function createInvoice(call: Call) {
  const { orderNums = [], detail, name, taxnum, phone, email, message } = call.data
  const orders = ordersOf(call).filter(({ orderNo }) => orderNums.includes(orderNo))
  if (!orderNums.length) throw new Refusal('请选择要开票的订单')
  if (orders.length !== orderNums.length) throw new Refusal('没有找到这个订单')
  if (orders.some(({ storeId }) => storeId !== orders[0].storeId))
    throw new Refusal('不同门店的订单不能同时开票')
  if (!orders.every(canInvoice)) throw new Refusal('订单已开具发票或不可开票')
  const money = sumMoney(...orders.map(invoiceMoneyOf))
  if (Number(detail?.[0]?.price) !== money) throw new Refusal('开票金额与订单金额不一致')

  const { issued } = call.chain.invoices
  const invoiceId = issued.length + 1
  for (const order of orders) order.invoiceId = invoiceId
  issued.unshift({
    invoiceId,
    userId: customerOf(call).userId,
    orderNos: orderNums,
    status: 'wait_write',
    readyAt: Date.now() + WRITING_TIME,
    date: timeText(Date.now()),
    money,
    name,
    taxnum,
    phone,
    email,
    message,
  })
}

function titlesOf(call: Call) {
  const { userId } = customerOf(call)
  return call.chain.invoices.titles.filter(title => title.userId === userId)
}

function titleOf(call: Call, id: unknown) {
  const title = titlesOf(call).find(({ invoiceTitleId }) => invoiceTitleId === Number(id))
  if (!title) throw new Refusal('没有找到这个发票抬头')
  return title
}

/** Updates `saved`, or adds a new title. */
function saveTitle(call: Call, saved?: ReturnType<typeof titleOf>) {
  const { invoices } = call.chain
  const sent = toTitle(call.data)
  if (!sent.invoiceTitleName) throw new Refusal('请填写发票抬头')
  if (sent.isDefault) for (const title of titlesOf(call)) title.isDefault = 0
  if (saved) Object.assign(saved, sent)
  else
    invoices.titles.push({ ...sent, userId: customerOf(call).userId, invoiceTitleId: ++invoices.lastTitleId })
}

export const invoices = {
  'GET /appointment_platform/user/invoice/list': call => {
    const { storeId } = call.data
    const orders = ordersOf(call).filter(
      order => canInvoice(order) && (!storeId || order.storeId === Number(storeId)),
    )
    return pageOf(
      orders.map(order => toInvoiceOrder(call.chain, order)),
      call.data,
    )
  },
  'GET /appointment_platform/user/invoice/get_invoice_stores': call => {
    const orders = ordersOf(call).filter(canInvoice)
    const ids = uniq(orders.map(({ storeId }) => storeId))
    return { stores: ids.map(id => ({ id, name: storeOf(call.chain, id).storeName })) }
  },
  'GET /appointment_platform/user/invoice/qlv_stores': () => ({ manual: PAPER_STORES }),
  'GET /appointment_platform/user/invoice/history': call => {
    const { userId } = customerOf(call)
    const own = call.chain.invoices.issued.filter(invoice => invoice.userId === userId)
    return pageOf(own.map(toHistoryReply), call.data)
  },
  'POST /appointment_platform/user/invoice/create_simple': createInvoice,

  'GET /appointment_platform/user/invoice_title/list': call => ({ data: titlesOf(call) }),
  'GET /appointment_platform/user/invoice_title/detail': call => titleOf(call, call.data.id),
  'POST /appointment_platform/user/invoice_title/create': call => {
    const { invoiceTitleType: type, invoiceTitleName: name } = call.data
    const namesake = titlesOf(call).find(
      title => title.invoiceTitleType === type && title.invoiceTitleName === name,
    )
    saveTitle(call, namesake)
  },
  'POST /appointment_platform/user/invoice_title/update': call =>
    saveTitle(call, titleOf(call, call.data.invoiceTitleId)),
  'POST /appointment_platform/user/invoice_title/delete': call => {
    const { titles } = call.chain.invoices
    titles.splice(titles.indexOf(titleOf(call, call.data.id)), 1)
  },

  'GET /appointment_platform/user/invoice_title/search_company_list': ({ data }) => ({
    data: REGISTER.filter(({ name }) => name.includes(String(data.name).trim())).map(({ name, code }) => ({
      name,
      code,
    })),
  }),
  'GET /appointment_platform/user/invoice_title/search_company_info': ({ data }) => {
    const company = REGISTER.find(({ code }) => code === data.code)
    if (!company) throw new Refusal('没有找到这家企业')
    return { kpName: company.name, kpCode: company.taxNum }
  },
} satisfies Replies
