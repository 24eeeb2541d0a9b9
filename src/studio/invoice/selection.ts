import { sumMoney } from '@/core/money'
import type { InvoiceListData } from './records'

/** The selected orders in the order of selection. */
export function selectedOrders(listed: InvoiceListData[], orderNums: string[]) {
  const byNumber = new Map(listed.map(order => [order.orderNum, order]))
  return orderNums.flatMap(orderNum => byNumber.get(orderNum) ?? [])
}

/** The selection after a tap. Undefined when refused: an invoice is for one store only. */
export function toggled(selected: InvoiceListData[], order: InvoiceListData) {
  const others = selected.filter(({ orderNum }) => orderNum !== order.orderNum)
  if (others.length < selected.length) return others
  return others.every(({ storeId }) => storeId === order.storeId) ? [...others, order] : undefined
}

export const invoiceTotalMoney = (selected: InvoiceListData[]) =>
  sumMoney(...selected.map(({ invoiceMoney }) => invoiceMoney))
