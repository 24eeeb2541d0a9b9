import { listOf } from '@/core/replies'
import type { StoreType } from '../brands/records'
import type { DiscountRule } from '../discount/records'

/** A booking prepared by an employee, as the customer service system stores it. */
export interface StaffRuleReply {
  rule_id: number
  city_id: number
  available_store_ids?: number[]
  store_info: { id: number; type: StoreType }
  reservation_time?: string
  product_group_id: number
  activity_info?: { is_live?: boolean }
  buy_product_info: {
    id: number
    out_product_id?: number
    title?: string
    img_for_cart?: string
    people_num: number
    num: number
    jxjy_num?: number[]
    c_hidden?: boolean
    services?: { id: number; people_num: number; num: number }[]
  }[]
  discount_rule_detail?: DiscountRule
  order_extend: {
    activity_id: number
    activity_member_parent_id?: number
    activity_type: string
    special_discounts?: unknown
  }
}

export const toStaffRule = ({ order_extend: extend, ...reply }: StaffRuleReply) => ({
  id: reply.rule_id,
  storeCityId: reply.city_id,
  storeIds: reply.available_store_ids ?? [],
  storeId: reply.store_info.id,
  storeType: reply.store_info.type,
  onlyWorkDay: reply.reservation_time === 'work_day',
  categoryId: reply.product_group_id,
  isLive: !!reply.activity_info?.is_live,
  productInfo: reply.buy_product_info.map(product => ({
    outProductId: product.out_product_id,
    title: product.title,
    imgForCart: product.img_for_cart,
    categoryId: reply.product_group_id,
    productId: product.id,
    peopleNum: product.people_num,
    num: product.num,
    jxjyNum: product.jxjy_num ?? [],
    isHidden: !!product.c_hidden,
    services: listOf(product.services, ({ id, people_num, num }) => ({
      serviceId: id,
      peopleNum: people_num,
      num,
    })),
  })),
  discountRuleDetail: reply.discount_rule_detail,
  // in the back end's spelling, since it is sent back with the order
  orderExtend: {
    activityId: extend.activity_id,
    activityMemberParentId: extend.activity_member_parent_id,
    activityType: extend.activity_type,
    speciallDiscounts: extend.special_discounts,
  },
})
