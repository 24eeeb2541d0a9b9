import { type Amount, toAmount } from '@/core/replies'

/** An order from a store's counter. */
export interface OfflineOrderReply {
  orderNo: string
  status: string
  money: Amount
  realMoney: Amount
  storeId: number
  storeName?: string
  item?: { OfflineOrderItemId: number; name: string }
}

export const toOfflineOrder = ({
  orderNo,
  status,
  money,
  realMoney,
  storeId,
  storeName,
  item,
}: OfflineOrderReply) => ({
  orderNum: orderNo,
  state: status,
  realPay: toAmount(realMoney),
  originalPay: toAmount(money),
  storeId,
  storeName,
  products: [{ id: item?.OfflineOrderItemId, categoryName: item?.name ?? '', price: toAmount(money) }],
})
