import type { DiscountRule } from '../../src/studio/discount/records'
import { customerOf, Refusal, type Replies } from '../reply'

export const cart: Replies = {
  'POST /bsc-guide/shopCart/count': call =>
    customerOf(call).cart.filter(({ cityId }) => cityId === String(call.data.cityId)).length,

  'POST /bsc-guide/shopCart/shopCart': call => {
    const { cart } = customerOf(call)
    const { brand, cityId, skus } = call.data
    const shopCartId = Math.max(0, ...cart.map(entry => entry.shopCartId)) + 1
    cart.push({ shopCartId, brand, cityId: String(cityId), skus })
    return { shopCartId }
  },

  'PUT /bsc-guide/shopCart/shopCart': call => {
    const entry = customerOf(call).cart.find(({ shopCartId }) => shopCartId === call.data.shopCartId)
    if (!entry) throw new Refusal('购物车里已经没有这件产品了')
    entry.skus = call.data.skus
    return true
  },

  'DELETE /bsc-guide/shopCart/shopCart': call => {
    const customer = customerOf(call)
    const { deleteType, shopCartIds, brand, cityId } = call.data
    customer.cart = customer.cart.filter(entry =>
      deleteType === 'all'
        ? entry.brand !== brand || entry.cityId !== String(cityId)
        : !shopCartIds.includes(entry.shopCartId),
    )
    return true
  },

  'POST /appointment_platform/product/product_discount/get_city_product_discount': ({
    chain,
    data,
  }): DiscountRule[] => chain.discounts.filter(({ storeType }) => data.storeType.includes(storeType)),

  'GET /appointment_platform/product/product_discount/get_store_product_discount': ({
    chain,
    data,
  }): DiscountRule[] => {
    const store = chain.stores.find(({ storeId }) => storeId === Number(data.storeId))
    return chain.discounts.filter(({ storeType }) => storeType === store?.storeType)
  },
}
