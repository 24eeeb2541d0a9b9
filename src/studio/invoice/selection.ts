import { sumMoney } from '@/core/money'
import type { InvoiceListData } from './records'

/** The selected orders in the order of selection. */
export function selectedOrders(listed: InvoiceListData[], orderNos: string[]) {
  const byNumber = new Map(listed.map(order => [order.orderNo, order]))
  return orderNos.flatMap(orderNo => byNumber.get(orderNo) ?? [])
}

/** The selection after a tap. Undefined when refused: an invoice is for one store only. */
export function toggled(selected: InvoiceListData[], order: InvoiceListData) {
  const others = selected.filter(({ orderNo }) => orderNo !== order.orderNo)
  if (others.length < selected.length) return others
  return others.every(({ storeId }) => storeId === order.storeId) ? [...others, order] : undefined
}

export const invoiceTotalMoney = (selected: InvoiceListData[]) =>
  sumMoney(...selected.map(({ invoiceMoney }) => invoiceMoney))
