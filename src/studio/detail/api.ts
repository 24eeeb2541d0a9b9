import { get } from '@/core/request'
import { type BuyerPostReply, toBuyerPost } from './records'

/** What customers have published of a product, which goes by the id of its category here. */
export const fetchShareOrderListApi = (categoryId: number | string, page: number, pageSize: number) =>
  get<{ total: number; data: BuyerPostReply[] | null }>('/appointment_platform/order/share_order/list', {
    categoryId,
    page,
    pageSize,
  }).then(({ total, data }) => ({ total, list: (data ?? []).map(toBuyerPost) }))
