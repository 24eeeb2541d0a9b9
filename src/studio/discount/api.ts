import { listOf } from '@/core/replies'
import { get, read } from '@/core/request'
import type { StoreType } from '../brands/records'
import type { DiscountRule } from './records'

const DISCOUNT = '/appointment_platform/product/product_discount'

// Orders refer to rules by `id`, which only the rules of a store have from the start.
export const getCityDiscountRulesApi = (cityId: string, storeType: StoreType[]) =>
  read<DiscountRule[] | undefined>(`${DISCOUNT}/get_city_product_discount`, { cityId, storeType }).then(
    rules => listOf(rules, rule => ({ ...rule, id: rule.discountRuleId })),
  )
export const getStoreProductDiscountApi = (storeId: number | string) =>
  get<DiscountRule[] | undefined>(`${DISCOUNT}/get_store_product_discount`, { storeId }).then(rules =>
    listOf(rules, rule => ({ ...rule, id: rule.id ?? rule.discountRuleId })),
  )
