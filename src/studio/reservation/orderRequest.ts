import { round2 } from '@/core/money'
import { randomId } from '@/core/random'
import type { ReserveOrder, ReserveProduct, ReserveService } from './records'

/** A booking with its price. */
export interface PricedReserveOrder extends ReserveOrder {
  priceObj: OrderDiscount
  /** The amount paid by gift cards. */
  giftCardMoney?: number
  note?: string
  exchangeBirthGift?: boolean
}

/** All discounts in yuan, in the back end's format. */
export interface OrderDiscount {
  couponId: number
  couponDeductionMoney: number
  productCardId: number
  productCardDeductionMoney: number
  productDiscountIds: number[]
  productDiscountDeductionMoney: number
  peopleDiscountMoney: number
  ruleDiscount: number
  packageDiscountIds: number[]
  packageDiscountMoney: number
  oriMoney: number
  /** The amount to pay, including goods. */
  money: number
  retailProdPrice: number
}

/**
 * Builds one order for the creation request. Products carry the price numbers of their day. An employee's
 * booking has none; it carries the number of retouched photos instead.
 */
export function handleReserveOrderToOrderReq(
  booking: PricedReserveOrder,
  retailNodes: Record<number, { retailProductId?: number }>,
  hasPriceNumbers: boolean,
) {
  const { products, priceObj, orderExtend, giftCardMoney = 0 } = booking
  return {
    storeId: booking.storeId,
    reserveTime: booking.reserveTime,
    note: booking.note ?? '',
    ...splitGiftCard(priceObj, giftCardMoney),
    products: products
      .filter(({ isEntity }) => !isEntity)
      .map(product => toProductLine(product, hasPriceNumbers)),
    retailProduct: products
      .filter(({ isEntity }) => isEntity)
      .flatMap(product => toRetailLines(product, id => retailNodes[id]?.retailProductId)),
    orderDiscount: priceObj,
    exchangeBirthGift: !!booking.exchangeBirthGift,
    activityInfo: booking.activityInfo,
    ...(orderExtend && { crmActivityInfo: orderExtend }),
  }
}

/** Gift cards pay for the shoot first, then for goods. */
function splitGiftCard({ money, retailProdPrice }: OrderDiscount, giftCard: number) {
  const giftCardMoney = Math.min(giftCard, round2(money - retailProdPrice))
  return { giftCardMoney, retailGiftCardMoney: round2(giftCard - giftCardMoney) }
}

const toProductLine = (product: ReserveProduct, hasPriceNumbers: boolean) => ({
  uniqueId: product.shopCartId ?? randomId(16),
  productId: product.productId,
  categoryId: product.categoryId,
  services: product.services,
  num: product.num,
  peopleNum: product.peopleNum,
  packageId: product.packageId,
  subPackageId: product.subPackageId,
  useCoupon: product.useCoupon,
  isRecommendProduct: product.isRecommendProduct,
  ...(hasPriceNumbers && { skuAdjustPriceNo: product.skuAdjustPriceNo }),
  ...((!hasPriceNumbers || hasGrids(product)) && { jxjy: retouchedPhotos(product) }),
})

/**
 * True for products of the older catalogue. Their extra photos are not a service, so the product line carries
 * them.
 */
const hasGrids = ({ jxjyNum, services }: ReserveProduct) =>
  Array.isArray(jxjyNum) && jxjyNum.length > 0 && !services.some(({ type }) => type === 'jxjy')

/** The number of extra retouched photos of each choice. */
export const retouchedPhotos = ({ jxjyNum = [], peopleNum }: Pick<ReserveProduct, 'jxjyNum' | 'peopleNum'>) =>
  Object.values(jxjyNum).map(count => ({ jxjyNum: count, peopleNum }))

interface RetailLine {
  uniqueId: string | number
  skuId: number
  num: ReserveService['num']
  retailProductId?: number
  packageId?: number
  subPackageId?: number
}

/** Goods that were chosen in several variants get a line for each. */
function toRetailLines(
  product: ReserveProduct,
  retailProductOf: (id: number) => number | undefined,
): RetailLine[] {
  const { shopCartId, productId, categoryId, num, packageId, subPackageId, services } = product
  if (services.length) {
    return services.map(({ serviceId, num }) => ({
      uniqueId: randomId(16),
      skuId: serviceId,
      num,
      retailProductId: retailProductOf(serviceId),
    }))
  }
  return [
    {
      uniqueId: shopCartId ?? randomId(16),
      skuId: productId,
      num,
      retailProductId: categoryId,
      packageId,
      subPackageId,
    },
  ]
}
