import { round2 } from '@/core/money'
import { randomId } from '@/core/random'
import type { ReserveOrder, ReserveProduct, ReserveService } from './records'

/** A booking that checkout has priced. */
export interface PricedReserveOrder extends ReserveOrder {
  priceObj: OrderDiscount
  /** What the customer pays of it with gift cards. */
  giftCardMoney?: number
  note?: string
  exchangeBirthGift?: boolean
}

/** What takes something off the price, in yuan and as the back end checks it. */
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
  /** What remains to pay, retail articles included. */
  money: number
  retailProdPrice: number
}

/**
 * One order of the request that creates orders. Its prices are those of the day, under their numbers; an
 * employee's booking has none and says instead how many photos are retouched.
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

/** Gift cards pay for the shooting first. */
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

/** Picked in the older catalogue. No service carries their photos, so the line has to. */
const hasGrids = ({ jxjyNum }: ReserveProduct) => Array.isArray(jxjyNum) && jxjyNum.length > 0

/** How many more photos are retouched, for each choice. */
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

/** An article that was chosen in several forms has a line for each of them. */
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
