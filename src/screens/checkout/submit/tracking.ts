import { sumBy } from 'es-toolkit'
import { sensors } from '@/core/analytics'
import type { PayOrder } from '@/studio/order/creation'
import { type PricedBooking, savingOf } from './pricing'

export function trackDetails(priced: PricedBooking[]) {
  for (const { products, priceObj, storeType, reserveTime, storeName, storeId } of priced)
    for (const product of products)
      sensors.track('reservationDetail', {
        category_type: '产品',
        category_id: product.categoryId,
        category_name: product.categoryName,
        brand_name: storeType,
        second_category: product.categoryName,
        third_category: product.productName,
        original_price: priceObj.oriMoney,
        present_price: priceObj.money,
        people_num: product.peopleNum,
        reserve_time: reserveTime,
        store_name: storeName,
        store_id: storeId,
      })
}

export function trackSubmit(
  priced: PricedBooking[],
  isMyself: boolean,
  { payOrders, failReason = '' }: { payOrders?: PayOrder[]; failReason?: string },
) {
  for (const booking of priced) {
    const { products, coupon, giftCardMoney = 0 } = booking
    // the back end can send the id as text
    const order = payOrders?.find(({ storeId }) => Number(storeId) === booking.storeId)
    sensors.track('submitOrder', {
      order_id: order?.orderId ?? 0,
      order_num: order?.orderNum ?? '',
      product_amount: products.length,
      sku_amount: sumBy(products, ({ services }) => services.length),
      order_total_price: booking.priceObj.oriMoney,
      order_discount: savingOf(booking),
      store_name: booking.storeName,
      store_id: booking.storeId,
      store_city: booking.cityId,
      coupon_temp_id: coupon?.templateId ?? 0,
      coupon_id: coupon?.realId ?? 0,
      coupon_name: coupon?.name ?? '',
      coupon_type: coupon?.typeName ?? '',
      coupon_amount: coupon?.discount ?? 0,
      coupon_real_discount: booking.couponDiscount,
      is_use_discount: !!coupon,
      is_ZVA_card: giftCardMoney > 0,
      card_amount: giftCardMoney,
      is_benefits: !!booking.exchangeBirthGift,
      is_myself: isMyself,
      is_success: !!payOrders,
      fail_reason: failReason,
    })
  }
}
