import { listOf, orEmpty, type Paging, type Rows, toPage } from '@/core/replies'
import { get, post } from '@/core/request'
import {
  type CompanyHit,
  type InvoiceHistoryReply,
  type InvoiceOrderReply,
  type InvoiceStore,
  type InvoiceTitleData,
  type Title,
  type TitleReply,
  toInvoiceHistory,
  toInvoiceOrder,
  toSavedTitle,
} from './records'
import type { InvoiceRequest } from './request'

const INVOICE = '/appointment_platform/user/invoice'
const TITLE = '/appointment_platform/user/invoice_title'

export const getAvailableInvoiceListApi = (query: Paging & { storeId?: number }) =>
  get<Rows<InvoiceOrderReply>>(`${INVOICE}/list`, query, { keepNulls: true }).then(toPage(toInvoiceOrder))

export const getHistoryInvoiceListApi = (query: Paging) =>
  get<Rows<InvoiceHistoryReply>>(`${INVOICE}/history`, query).then(toPage(toInvoiceHistory))

export const createInvoiceApi = (request: InvoiceRequest) => post<void>(`${INVOICE}/create_simple`, request)

export const getInvoiceStoresApi = () =>
  get<{ stores?: InvoiceStore[] } | undefined>(`${INVOICE}/get_invoice_stores`).then(reply => reply?.stores)

/** Stores with invoices on paper. */
export const getQlvStoresApi = () =>
  get<{ manual?: number[] } | undefined>(`${INVOICE}/qlv_stores`).then(reply => reply?.manual)

export const getInvoiceTitleListApi = () =>
  get<Rows<TitleReply> | undefined>(`${TITLE}/list`).then(reply => listOf(reply?.data, toSavedTitle))

export const getInvoiceTitleDetailApi = (id: string) =>
  get<TitleReply | undefined>(`${TITLE}/detail`, { id }).then(reply =>
    reply?.invoiceTitleId ? toSavedTitle(reply) : undefined,
  )

export const addNewInvoiceTitleApi = (title: Title) => post<void>(`${TITLE}/create`, title)

export const updateNewInvoiceTitleApi = (title: InvoiceTitleData) => post<void>(`${TITLE}/update`, title)

export const deleteInvoiceTitleApi = (id: number) => post<void>(`${TITLE}/delete`, { id })

export const searchCompanyListApi = (name: string) =>
  get<Rows<CompanyHit> | undefined>(`${TITLE}/search_company_list`, { name }).then(reply =>
    orEmpty(reply?.data),
  )

export const searchCompanyInfoApi = (code: string) =>
  get<{ kpName?: string; kpCode?: string }>(`${TITLE}/search_company_info`, { code })
