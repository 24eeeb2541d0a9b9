import { round2 } from '../../src/core/money'
import type { OrderLineReply, OrderReply } from '../../src/studio/order/reply'
import type { RetailOrderReply } from '../../src/studio/order/retail'
import type { Chain } from '../data'
import { giftTotal } from '../data/giftMoney'
import { dueOf } from '../data/orderLife'
import type { Order, OrderLine, RetailOrder } from '../data/orders'
import { PICTURES, scene } from '../data/pictures'
import { variantOfSku } from '../data/products'
import { settingOf } from '../data/selectors'
import { waitingGoods } from '../data/studioWork'

/** 职业形象照, the product with the "charm" questionnaire. */
const WORKPLACE_PRODUCT = 1004

/** The products and amounts of an order's reply. */
export function purchaseOf(chain: Chain, order: Order) {
  const { money, realMoney, discounts, retailOrders = [] } = order
  const products = order.lines.map((line, index) => ({
    ...toLineReply(chain, line, index ? undefined : discounts),
    hasRetakeProduct: line.skuId === order.retakenSkuId,
    thirdPartyProductType: line.skuId === order.musicSkuId ? 'cloud_music' : undefined,
    saleSkuId: order.orderId * 10 + index,
  }))
  const hasGoods = waitingGoods(order).length > 0
  const giftCardPayMoney = giftTotal(order.giftMoney)
  return {
    products,
    paymentInfo: {
      money,
      realMoney,
      giftCardPayMoney,
      // without an amount, the app answers a refund with the hotline
      allowRefundMoney: order.status !== 'wait_shooting' ? 0 : order.isFinal ? undefined : realMoney,
    },
    orderDiffInfo:
      order.status === 'submitted'
        ? {
            productInfo: products,
            needPayMoney: dueOf(order),
            giftCardPayMoney,
            couponDeductionMoney: discounts?.coupon,
            productCardDeductionMoney: discounts?.productCard,
            packageDiscountMoney: discounts?.package,
            peopleDiscountMoney: discounts?.people,
            globalDiscountMoney: discounts ? discounts.rules : round2(money - realMoney),
          }
        : undefined,
    withRetailOrder: retailOrders.length
      ? {
          isTakeTheGoods: hasGoods,
          isRefundTheGoods: hasGoods,
          retailOrderList: retailOrders.map(toRetailReply),
        }
      : undefined,
    hasCharmWorkplaceProduct: order.lines.some(
      ({ skuId }) => variantOfSku(chain.products, skuId)?.product.spuId === WORKPLACE_PRODUCT,
    ),
  } satisfies Partial<OrderReply>
}

/** The order's discounts are sent with its first line. */
function toLineReply(chain: Chain, line: OrderLine, discounts: Order['discounts']): OrderLineReply {
  const { product, variant, fullName } = variantOfSku(chain.products, line.skuId)!
  return {
    productId: line.skuId,
    productName: fullName,
    productImage: PICTURES + scene(settingOf(product, product.variants.indexOf(variant)), 'square'),
    productTotalMoney: line.price,
    productTotalRealMoney: line.price,
    num: line.num ?? 1,
    peopleNum: line.people,
    subPackageId: line.subPackageId,
    service: line.services,
    jxjyService: line.extraPhotos ? [{ jxjyNum: line.extraPhotos }] : undefined,
    couponPreferential: discounts && { couponDeductionMoney: discounts.coupon },
    productCardPreferential: discounts && { productCardPreferentialMoney: discounts.productCard },
  }
}

const toRetailReply = (retail: RetailOrder): RetailOrderReply => ({
  retailOrderNo: retail.orderNo,
  status: retail.status,
  realMoney: retail.realMoney,
  originalMoney: retail.money,
  giftCardMoney: giftTotal(retail.giftMoney),
  refundStatus: retail.isPartlyRefunded ? 'part_refund' : '',
  showRefund: retail.status === 'paid',
  isRefund: retail.status === 'paid' && !retail.pickedUp && !retail.isPartlyRefunded,
  alreadyPickUpGoods: retail.pickedUp,
  retailProducts: retail.articles.map(({ skuId, name, skuName, image, price, num, isCustomized, link }) => ({
    retailProductSkuId: skuId,
    retailProductName: name,
    productImage: image,
    productSkuType: isCustomized ? 'customized' : 'standard',
    // price of one piece
    money: round2(price / num),
    num,
    retailProductSku: [{ retailProductSkuName: skuName, retailProductSkuImage: image, element: link }],
  })),
})
