import { sumMoney } from '@/core/money'
import { type Amount, toAmount } from '@/core/replies'

const INVOICE_STATE = {
  MANUAL: 'manual',
  PENDING: 'pendding',
  WAIT: 'wait_write',
  COMPLETE: 'complete',
  FAIL: 'fail',
  INVALID: 'invalid',
  REVERSE: 'reversing',
  REVERSE_FAIL: 'reverse_fail',
  REVERSE_SUCCESS: 'reverse_success',
} as const
export type InvoiceState = (typeof INVOICE_STATE)[keyof typeof INVOICE_STATE]

const INVOICE_STATE_NAME: Partial<Record<InvoiceState, string>> = {
  [INVOICE_STATE.COMPLETE]: '开具完成',
  [INVOICE_STATE.MANUAL]: '手动开具',
  [INVOICE_STATE.PENDING]: '等待开具',
  [INVOICE_STATE.FAIL]: '开具失败',
  [INVOICE_STATE.INVALID]: '作废发票',
  [INVOICE_STATE.WAIT]: '开票中',
}

/** An order with an invoice in one of these states cannot get another. */
const BLOCKING_STATES: InvoiceState[] = [
  INVOICE_STATE.MANUAL,
  INVOICE_STATE.PENDING,
  INVOICE_STATE.WAIT,
  INVOICE_STATE.COMPLETE,
]

export interface InvoiceStore {
  id: number | 'spec'
  name: string
}
export const ALL_STORES: InvoiceStore = { id: 'spec', name: '所有门店' }

/** Requested with nulls: `afterRetakeOrderId` is null when there is no retake, and absent when unknown. */
export interface InvoiceOrderReply {
  id: number
  orderNo: string
  invoiceMoney: Amount | null
  productImage?: string | null
  reserveTime?: string | null
  productName?: string | null
  storeName?: string | null
  storeId: number | string
  storeCityId?: string | null
  isSubmittedRetake?: boolean | null
  afterRetakeOrderId?: number | null
}

export const toInvoiceOrder = (reply: InvoiceOrderReply) => ({
  orderNum: reply.orderNo,
  invoiceMoney: toAmount(reply.invoiceMoney ?? 0),
  productImage: reply.productImage ?? '',
  reserveTime: reply.reserveTime ?? '',
  productName: reply.productName ?? '',
  storeName: reply.storeName ?? '',
  storeId: Number(reply.storeId),
  storeCityId: String(reply.storeCityId ?? ''),
  isSubmittedRetake: !!reply.isSubmittedRetake,
  isShowRetakeTip: reply.afterRetakeOrderId !== null,
})
/** An order that can be invoiced. */
export type InvoiceListData = ReturnType<typeof toInvoiceOrder>

export interface InvoiceHistoryReply {
  invoiceId: number
  /** Despite its name, the order's number. */
  orderId: string
  isNow: 0 | 1
  taxnum?: string
  status: InvoiceState
  info?: {
    buyername?: string
    detail?: { price?: Amount }[]
    invoicedate?: string
    phone?: string
    email?: string
    message?: string
    /** Despite its name, `imgUrls` is one address. */
    result?: { pdfUrl?: string; imgUrls?: string }
  }
}

export const toInvoiceHistory = ({ info = {}, ...reply }: InvoiceHistoryReply) => ({
  // an invoice for several orders can have a row for each
  id: `${reply.invoiceId}-${reply.orderId}`,
  orderNum: reply.orderId,
  invoiceType: reply.isNow ? '电子发票' : '纸质发票',
  invoiceHeader: info.buyername ?? '',
  invoiceHeaderType: reply.taxnum ? '企业抬头' : '个人/非企业单位',
  money: sumMoney(...(info.detail ?? []).map(({ price }) => toAmount(price))),
  createTime: info.invoicedate?.slice(0, 10) ?? '',
  state: reply.status,
  stateName: INVOICE_STATE_NAME[reply.status] ?? '',
  phone: info.phone ?? '',
  email: info.email ?? '',
  message: info.message ?? '',
  pdfUrl: info.result?.pdfUrl ?? '',
  imgUrls: info.result?.imgUrls ?? '',
})
/** A requested invoice. */
export type InvoiceHistoryListData = ReturnType<typeof toInvoiceHistory>

export const blocksNewInvoice = ({ state }: InvoiceHistoryListData) => BLOCKING_STATES.includes(state)

export type TitleType = 'company' | 'person'
export const TITLE_HEADINGS: Record<TitleType, string> = {
  company: '普通发票抬头-单位',
  person: '普通发票抬头-个人',
}

/** The recipient of an invoice. */
export interface Title {
  invoiceTitleType: TitleType
  invoiceTitleName: string
  taxNum: string
  registerAddress: string
  registerPhone: string
  openBankName: string
  bankAccountNo: string
  isDefault: 0 | 1
}
/** A saved title. */
export type InvoiceTitleData = Title & { invoiceTitleId: number }
export type TitleReply = Partial<Title> & { invoiceTitleId: number }

/** Only the fields that are sent. Missing ones are empty. */
export const toTitle = (known: Partial<Title> = {}): Title => ({
  invoiceTitleType: known.invoiceTitleType ?? 'company',
  invoiceTitleName: known.invoiceTitleName ?? '',
  taxNum: known.taxNum ?? '',
  registerAddress: known.registerAddress ?? '',
  registerPhone: known.registerPhone ?? '',
  openBankName: known.openBankName ?? '',
  bankAccountNo: known.bankAccountNo ?? '',
  isDefault: known.isDefault ? 1 : 0,
})

export const toSavedTitle = (reply: TitleReply): InvoiceTitleData => ({
  ...toTitle(reply),
  invoiceTitleId: reply.invoiceTitleId,
})

export interface CompanyHit {
  name: string
  code?: string
}
