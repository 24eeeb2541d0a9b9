import { round2, sumMoney } from '@/core/money'
import type { CouponRecord } from '@/studio/coupon/records'
import type { Purchase } from '@/studio/coupon/store'
import { couponCalc } from '@/studio/price/coupons'
import { type PriceRule, ruleDiscountCalc } from '@/studio/price/engine'
import { normalizeItems, priceCart } from '@/studio/price/price'
import type { AppliedPackageRule, NodeMap, PackageRule, PriceResult } from '@/studio/price/records'
import type { OrderDiscount, PricedReserveOrder } from '@/studio/reservation/orderRequest'
import type { ReserveOrder, ReserveProduct } from '@/studio/reservation/records'

export interface PricedBooking extends PricedReserveOrder {
  storeName: string
  coupon?: CouponRecord
  couponDiscount: number
  /** Cannot be combined with a company's gift cards. */
  isSpecialCoupon: boolean
  /** Any coupon would lower the price, including those selected for other bookings. */
  hasUsefulCoupon: boolean
  packageRulesList: AppliedPackageRule[]
  /** For the coupon selector. */
  purchase: Purchase
}

/** Everything that the price depends on. */
interface PriceRules {
  nodes: NodeMap
  retailNodes: NodeMap
  rules: readonly PriceRule[]
  packageRules: readonly PackageRule[]
}

/**
 * Prices bookings in order, each with its selected coupon (empty for none) or else the best remaining one.
 * Throws when a price is missing.
 */
export function priceBookings(
  bookings: ReserveOrder[],
  coupons: CouponRecord[],
  choices: Partial<Record<string, string>>,
  rules: PriceRules,
): PricedBooking[] {
  const chosen = new Set(bookings.map(({ id }) => choices[id]))
  const applied = new Set<string>()
  return bookings.map(booking => {
    const choice = choices[booking.id]
    const candidates = coupons.filter(
      ({ id }) => !applied.has(id) && (choice === undefined ? !chosen.has(id) : id === choice),
    )
    const priced = priceBooking(booking, coupons, candidates, rules)
    if (priced.coupon) applied.add(priced.coupon.id)
    return priced
  })
}

function priceBooking(
  booking: ReserveOrder,
  all: CouponRecord[],
  candidates: CouponRecord[],
  prices: PriceRules,
): PricedBooking {
  const { retailNodes, rules, packageRules } = prices
  const store = booking.storeList.find(({ storeId }) => storeId === booking.storeId)
  const storeType = store?.type ?? booking.storeType
  const purchase = {
    items: booking.products,
    nodes: booking.nodes ?? prices.nodes,
    packageRules,
    store: {
      id: booking.storeId,
      priceArea: store?.priceAreaId,
      brand: storeType === 'blue' ? '21' : '22',
      reservationTime: booking.reserveTime,
    },
  }
  const price = priceCart({ ...purchase, retailNodes, rules, coupons: candidates })
  if (!price) throw new Error('A booking has no products')
  const coupon = candidates.find(({ id }) => id === price.couponId)

  return {
    ...booking,
    storeType,
    storeName: store?.name ?? '',
    products: withShownPrices(booking.products, purchase.nodes, retailNodes).map(product =>
      coupon
        ? { ...product, useCoupon: price.useCouponProdUids.includes(product.shopCartId ?? '') }
        : product,
    ),
    priceObj: toOrderDiscount(price, coupon),
    coupon,
    couponDiscount: price.couponDiscount,
    isSpecialCoupon: !!coupon && !coupon.detail.isAttachGiftCard,
    hasUsefulCoupon: !!coupon || couponCalc({ ...purchase, coupons: all }).length > 0,
    packageRulesList: price.packageRulesList,
    purchase,
  }
}

function toOrderDiscount(price: PriceResult, coupon?: CouponRecord): OrderDiscount {
  const isCard = coupon?.productCoupon
  const id = Number(coupon?.realId ?? 0)
  return {
    couponId: isCard ? 0 : id,
    couponDeductionMoney: isCard ? 0 : price.couponDiscount,
    productCardId: isCard ? id : 0,
    productCardDeductionMoney: isCard ? price.couponDiscount : 0,
    productDiscountIds: price.discountRules,
    productDiscountDeductionMoney: sumMoney(price.ruleDiscount, price.addDiscount),
    peopleDiscountMoney: price.addDiscount,
    ruleDiscount: price.ruleDiscount,
    packageDiscountIds: price.packageRulesList.map(({ id }) => id),
    packageDiscountMoney: price.packageDiscount,
    oriMoney: price.originalPrice,
    money: price.price,
    retailProdPrice: price.retailProdPrice,
  }
}

/** Adds the price before discounts to each line. By position, since two lines can have the same product. */
function withShownPrices(
  products: ReserveProduct[],
  nodeMap: NodeMap,
  retailSkuMap: NodeMap,
): ReserveProduct[] {
  const { productSplit } = ruleDiscountCalc({
    shopCartInfo: normalizeItems(products),
    nodeMap,
    retailSkuMap,
  }).calculate()
  return products.map((product, index) => ({
    ...product,
    price: productSplit[index]?.totalPrice || product.price,
    services: product.services.map(service => {
      const price = productSplit[index]?.services.find(
        ({ id }) => id === (service.id ?? service.serviceId),
      )?.oriPrice
      if (!price) return service
      const retailProData = service.retailProData && { ...service.retailProData, salePrice: price }
      return { ...service, price, salePrice: price, retailProData }
    }),
  }))
}

export const savingOf = ({ priceObj }: PricedBooking) => round2(priceObj.oriMoney - priceObj.money)

/** A selected coupon that is worth more than it saves here. */
export const wastedCoupon = (priced: PricedBooking[]) =>
  priced.find(({ coupon, couponDiscount }) => coupon?.decreaseCoupon && coupon.discount > couponDiscount)
    ?.coupon
