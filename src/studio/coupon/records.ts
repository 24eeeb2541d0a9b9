import { type Amount, toAmount } from '@/core/replies'
import { DAY } from '@/core/storage'
import { beijingDay, beijingMoment, dottedDate } from '@/core/time'
import type { CouponScope } from '../brands/records'

/** Takes off money, pays for a product, or adds retouched or printed photos. */
export type CouponType = 'discount_coupon' | 'decrease_coupon' | 'product_coupon' | 'ds_repair' | 'ds_print'
export type CouponStatus = 'activated' | 'inactivated' | 'unused' | 'used' | 'abolished' | 'expired'

export const COUPON_TYPE_NAME: Record<CouponType, string> = {
  ds_repair: '加修券',
  ds_print: '加印券',
  discount_coupon: '折扣券',
  decrease_coupon: '立减券',
  product_coupon: '产品体验券',
}

/** The brand line that the all-products tab opens for a coupon. */
export const COUPON_PATH_APPLYIN: Record<CouponScope, string> = { zeva: 'zeva_blue', family: 'family' }

const STAFF_COUPON_TEMPLATES = ['1384', '7232']

interface CouponLimit {
  product?: {
    productGroup?: number[]
    childProduct?: number[]
    serviceProduct?: object
    jxjy?: object
    people?: object
  }
  store?: { type?: string; needs?: number[] }
  maxPeople?: number
  reservationPeriod?: unknown[]
  /** In yuan. */
  maxDeduction?: Amount
  isAttachGiftCard?: boolean
  isAttachRepairCoupon?: boolean
  isAttachOtherCoupon?: boolean
}

interface CouponTemplate {
  type?: CouponType
  name: string
  special?: number | string
  actionScope?: number | string
  extend?: {
    description?: string
    showTag?: string
    /** What an unusable card can be exchanged for. */
    replaceRule?: { giftCard?: object; productCard?: object }
  }
  limit?: CouponLimit
}

/** A coupon or a product card. Their ids are counted separately. */
export interface CouponReply {
  couponId?: number
  productCardId?: number
  templateId: number
  status: CouponStatus
  discount?: Amount
  startUsage?: string
  stopUsage: string
  bindAt: string
  applyIn: CouponScope
  isLiveExclusive?: boolean
  appointmentEndTime?: string
  template?: CouponTemplate
}

/** For the pages and the price engine. */
export type CouponRecord = NonNullable<ReturnType<typeof toCoupon>>

const isFilled = (record?: object) => !!record && Object.keys(record).length > 0
const yearOf = (time: string) => Number(time.slice(0, 4))

/** Undefined without a template, which holds the conditions. */
export function toCoupon(reply: CouponReply, now: number, limit = reply.template?.limit) {
  const { template, productCardId, startUsage = '', stopUsage } = reply
  const isCard = !!productCardId
  const type = isCard ? 'product_coupon' : template?.type
  if (!template || !limit || !type) return undefined

  const { extend = {} } = template
  const realId = String(isCard ? productCardId : reply.couponId)
  const end = beijingMoment(stopUsage)
  const hasEnded = end < now
  const isOver = reply.status === 'used' || reply.status === 'abolished'
  const daysLeft = Math.ceil((end - now) / DAY)
  const lastsForever = yearOf(stopUsage) > yearOf(beijingDay(now)) + 30

  return {
    // a prefix, since coupons and cards can have the same id
    id: isCard ? `p_${realId}` : realId,
    realId,
    templateId: String(reply.templateId),
    type,
    typeName: COUPON_TYPE_NAME[type],
    name: template.name,
    message: extend.description ?? '',
    limitProduct: extend.showTag ?? '',
    state: hasEnded && !isOver ? ('expired' as const) : reply.status,
    /** Yuan, or the tenths of the price that remain. */
    discount: toAmount(reply.discount),
    maxDiscountMoney: limit.maxDeduction === undefined ? '' : toAmount(limit.maxDeduction),
    applyIn: reply.applyIn,
    isLiveExclusive: !!reply.isLiveExclusive,
    appointmentEndTime: reply.appointmentEndTime,
    bindTime: reply.bindAt,

    /** In milliseconds; 0 for no limit. */
    startUsage: startUsage ? beijingMoment(startUsage) : 0,
    startUsageText: dottedDate(startUsage),
    stopUsage,
    stopUsageText: lastsForever ? '长期有效' : dottedDate(stopUsage),
    warning: !hasEnded && daysLeft <= 3,
    warningText: hasEnded ? '' : `剩${daysLeft}天`,

    canReplace: isFilled(extend.replaceRule),
    replaceGiftCard: isFilled(extend.replaceRule?.giftCard),
    replaceProductCard: isFilled(extend.replaceRule?.productCard),

    // the price engine reads the type from several fields
    templateType: type,
    productCoupon: isCard,
    decreaseCoupon: type === 'decrease_coupon',
    discountCoupon: type === 'discount_coupon',
    dsRepair: type === 'ds_repair' || type === 'ds_print',
    detail: toDetail(reply, template, limit, isCard),
    template,
  }
}

/** The conditions in the price engine's format. */
function toDetail(
  { startUsage, stopUsage }: CouponReply,
  template: CouponTemplate,
  limit: CouponLimit,
  isCard: boolean,
) {
  const { product = {}, store = {} } = limit
  const joinsOthers =
    limit.isAttachGiftCard && limit.isAttachRepairCoupon && (isCard || limit.isAttachOtherCoupon)
  return {
    startUsage,
    stopUsage,
    canWithKvnPd: Number(template.special) === 1,
    includeAddtionNode: Number(template.actionScope) > 0,
    isAttachGiftCard: !!limit.isAttachGiftCard,
    isSpecialCoupon: !joinsOthers,
    peopleLimit: (isCard && product.people) || {},
    limit: {
      categoryIdArr: product.productGroup ?? [],
      productIdArr: product.childProduct ?? [],
      service: product.serviceProduct ?? {},
      jxjy: product.jxjy ?? {},
      storeIdArr: (store.type === 'multi_store' && store.needs) || [],
      maxPeople: limit.maxPeople,
      reservePeriodArr: limit.reservationPeriod ?? [],
    },
  }
}

const PRICE_TYPES: CouponType[] = ['product_coupon', 'decrease_coupon', 'discount_coupon']

/** Whether it can lower a price now. */
export const isUsable = ({ state, type, startUsage, stopUsage }: CouponRecord, now: number) =>
  state === 'unused' && PRICE_TYPES.includes(type) && startUsage < now && now < beijingMoment(stopUsage)

/** An employee's coupon, which checkout explains. A product card's template can have the same number. */
export const isStaffCoupon = ({ productCoupon, templateId }: CouponRecord) =>
  !productCoupon && STAFF_COUPON_TEMPLATES.includes(templateId)

/** "50元" or "8.5折"; empty for a card that pays for a whole product. */
export function amountText({ discount, discountCoupon, decreaseCoupon, dsRepair }: CouponRecord) {
  if (discountCoupon) return `${discount}折`
  return decreaseCoupon || (dsRepair && discount) ? `${discount}元` : ''
}

export function badgeOf({ bindTime, stopUsage }: Pick<CouponRecord, 'bindTime' | 'stopUsage'>, now: number) {
  const left = beijingMoment(stopUsage) - now
  if (left > 0 && left < 15 * DAY) return '快过期'
  return bindTime && now - beijingMoment(bindTime) < 3 * DAY ? '新获得' : ''
}
