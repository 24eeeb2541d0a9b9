import { isEqual } from 'es-toolkit'
import { defineStore } from 'pinia'
import { ignoreApiError } from '@/core/apiError'
import { latest } from '@/core/latest'
import { loadAnew } from '@/core/loadAnew'
import { storage } from '@/core/storage'
import { untilKnown } from '@/core/untilKnown'
import {
  addNewInvoiceTitleApi,
  createInvoiceApi,
  deleteInvoiceTitleApi,
  getHistoryInvoiceListApi,
  getInvoiceTitleListApi,
  getQlvStoresApi,
  updateNewInvoiceTitleApi,
} from './api'
import {
  ALL_STORES,
  blocksNewInvoice,
  type InvoiceListData,
  type InvoiceTitleData,
  type Title,
} from './records'
import { type RequestForm, toRequest } from './request'
import { invoiceTotalMoney } from './selection'
import { corrected, titleToKeep } from './titles'

const SELECTED_IDS = 'invoiceSelelctedIds'
const SELECTED_CITY = 'invoiceStoreCityId'
const SELECTED_MONEY = 'invoiceSelectedMoney'

const fetchTitles = latest(getInvoiceTitleListApi)

export const useInvoices = defineStore('invoice', {
  state: () => ({
    curActiveTab: 'orders' as 'orders' | 'history' | 'titles',
    /** The store filter. */
    chosenStore: { ...ALL_STORES },
    /** The selected orders: numbers, city of their store, total. All survive a reload. */
    selectedIds: storage.get<string[]>(SELECTED_IDS) ?? [],
    selectedCityId: String(storage.get<string>(SELECTED_CITY) ?? ''),
    selectedMoney: storage.get<number>(SELECTED_MONEY) ?? 0,
    titles: [] as InvoiceTitleData[],
    /** Stores with invoices on paper. */
    needPaperInvoiceStore: [] as number[],
    /** Tells open lists to reload after a request. */
    reloadData: false,
    /** The open form. `filledIn` is the title as it was last filled in for the customer. */
    form: undefined as (RequestForm & { filledIn: Title }) | undefined,
  }),
  userFields: [
    'curActiveTab',
    'chosenStore',
    'selectedIds',
    'selectedCityId',
    'selectedMoney',
    'titles',
    'needPaperInvoiceStore',
    'reloadData',
    'form',
  ],
  userStorage: [SELECTED_IDS, SELECTED_CITY, SELECTED_MONEY],
  // so that the form survives when the phone closes the app, while the customer copies a tax number in another one
  snapshot: { restore: ['form'], drafts: ['form'] },

  actions: {
    select(orders: InvoiceListData[]) {
      this.selectedIds = orders.map(({ orderNum }) => orderNum)
      this.selectedCityId = orders[0]?.storeCityId ?? ''
      this.selectedMoney = invoiceTotalMoney(orders)
      storage.set(SELECTED_IDS, this.selectedIds)
      storage.set(SELECTED_CITY, this.selectedCityId)
      storage.set(SELECTED_MONEY, this.selectedMoney)
    },

    /** Requests an invoice for the selected orders, and saves its title in the background. */
    async requestInvoice(form: RequestForm, money: string) {
      const orderNums = this.selectedIds
      const hasArrived = async () => {
        const { list } = await getHistoryInvoiceListApi({ page: 1, pageSize: 20 })
        return list.some(invoice => orderNums.includes(invoice.orderNum) && blocksNewInvoice(invoice))
      }
      try {
        await untilKnown('invoices', () => createInvoiceApi(toRequest(form, orderNums, money)), hasArrived)
      } finally {
        // also after a refusal: an order may have been refunded meanwhile
        this.reloadData = true
      }
      this.select([])
      const title = titleToKeep(form.title, this.titles)
      if (title) void this.addNewInvoiceTitle(title).catch(ignoreApiError)
    },

    async getSpecialInvoiceStore() {
      this.needPaperInvoiceStore = (await getQlvStoresApi()) ?? this.needPaperInvoiceStore
    },

    async getInvoiceTitleListData() {
      this.titles = (await fetchTitles()) ?? this.titles
    },

    /**
     * The title of a form, with what was corrected in the saved one since the form was filled `before`, perhaps on
     * another phone. Undefined if nothing was.
     */
    async getCorrection(title: Title, before: InvoiceTitleData) {
      await this.getInvoiceTitleListData()
      const saved = this.titles.find(({ invoiceTitleId }) => invoiceTitleId === before.invoiceTitleId)
      const result = saved && corrected(title, before, saved)
      return isEqual(result, title) ? undefined : result
    },

    async addNewInvoiceTitle(title: Title) {
      await addNewInvoiceTitleApi(title)
      await loadAnew(this.getInvoiceTitleListData)
    },
    async editInvoiceTitle(title: InvoiceTitleData) {
      const hasArrived = async () => (await getInvoiceTitleListApi()).some(saved => isEqual(saved, title))
      await untilKnown('invoices', () => updateNewInvoiceTitleApi(title), hasArrived)
      await loadAnew(this.getInvoiceTitleListData)
    },
    async deleteInvoiceTitle(id: number) {
      const hasArrived = async () =>
        (await getInvoiceTitleListApi()).every(({ invoiceTitleId }) => invoiceTitleId !== id)
      await untilKnown('invoices', () => deleteInvoiceTitleApi(id), hasArrived)
      await loadAnew(this.getInvoiceTitleListData)
    },
  },
})
