import { computed, reactive, ref, watch } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { confirm, toast, withLoading } from '@/core/notices'
import { overlayOnFirstPage } from '@/core/overlayOnFirstPage'
import { usePagedList } from '@/core/usePagedList'
import { getAvailableInvoiceListApi, getInvoiceStoresApi } from '@/studio/invoice/api'
import { ALL_STORES, type InvoiceListData } from '@/studio/invoice/records'
import { invoiceTotalMoney, selectedOrders, toggled } from '@/studio/invoice/selection'
import { useInvoices } from '@/studio/invoice/store'

const PAPER_NOTICE = '当前选择的订单中有不允许自助开票的订单，请联系小青禾客服开具纸质发票'

/** The orders of the selected store, the selection among them, and the step to the form. */
export function useOrdersToInvoice() {
  const invoices = useInvoices()
  const stores = ref([ALL_STORES])
  const storeId = computed(() => (invoices.chosenStore.id === 'spec' ? undefined : invoices.chosenStore.id))
  const list = usePagedList(
    overlayOnFirstPage(page =>
      getAvailableInvoiceListApi(storeId.value ? { ...page, storeId: storeId.value } : page),
    ),
    { pageSize: 50, key: 'orderNum', watch: storeId, immediate: false },
  )

  async function loadStores() {
    const found = await getInvoiceStoresApi().catch(ignoreApiError)
    stores.value = [ALL_STORES, ...(found ?? [])]
    if (!found) invoices.chosenStore = { ...ALL_STORES }
  }

  const selected = computed(() => selectedOrders(list.items, invoices.selectedIds))
  const total = computed(() => invoiceTotalMoney(selected.value))
  const allChecked = computed({
    get: () => list.items.length > 0 && selected.value.length === list.items.length,
    set: all => invoices.select(all ? list.items : []),
  })

  // remove orders that are no longer listed from the selection, since the total excludes them
  watch(
    () => list.status,
    (now, before) => before === 'loading' && now !== 'failed' && invoices.select(selected.value),
  )

  function toggle(order: InvoiceListData) {
    const newSelection = toggled(selected.value, order)
    if (newSelection) invoices.select(newSelection)
    else toast('不同门店的订单不能同时开票哦')
  }

  async function next() {
    if (!invoices.needPaperInvoiceStore.length)
      await unlessLeft(withLoading('加载中', () => invoices.getSpecialInvoiceStore().catch(ignoreApiError)))
    if (selected.value.some(order => invoices.needPaperInvoiceStore.includes(order.storeId)))
      await confirm({ content: PAPER_NOTICE, showCancel: false })
    else await appRouter.push('InvoiceForm', { money: total.value })
  }

  return reactive({
    list,
    stores,
    storeId,
    selected,
    total,
    allChecked,
    toggle,
    next,
    /** Keeps all loaded rows, since some may be selected. */
    reload: () => Promise.all([loadStores(), list.refresh()]),
  })
}
