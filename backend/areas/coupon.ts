import type { CouponScope } from '../../src/studio/brands/records'
import type { BoundCardReply } from '../../src/studio/coupon/api'
import type { CouponReply } from '../../src/studio/coupon/records'
import { bindAtOf, COUPON_CODES, isAvailable } from '../data/coupons'
import type { Coupon } from '../data/coupons'
import { addGiftMoney } from '../data/giftMoney'
import { PICTURES } from '../data/pictures'
import { DAY, timeText } from '../data/times'
import { type Call, customerOf, Refusal, type Replies } from '../reply'
import { pageOf } from './page'

const isCard = ({ type }: Coupon) => type === 'product_coupon'

const GIFT = { isGiftCoupons: true, couponImg: `${PICTURES}/app/coupon/activity_coupon.png` }

export const coupon: Replies = {
  'GET /appointment_platform/user/coupon/preferential_cards': call => {
    const { coupons } = customerOf(call)
    const ofKind = (cards: boolean) =>
      coupons.filter(coupon => isCard(coupon) === cards).map(coupon => toCouponReply(call, coupon))
    return { coupon: ofKind(false), productCard: ofKind(true) }
  },

  'POST /appointment_platform/preferential/coupon/multi_coupon_list': call => wallet(call, false),
  'POST /appointment_platform/preferential/product_card/multi_product_card_list': call => wallet(call, true),

  'POST /appointment_platform/user/preferential/bind_preferential_code': (call): BoundCardReply => {
    const { coupons, userId } = customerOf(call)
    const code = String(call.data.preferentialCode).toUpperCase()
    const found = COUPON_CODES[code]
    if (!found) throw new Refusal('兑换码不正确，再核对一下吧')
    const couponId = 7700 + 10 * userId + Object.keys(COUPON_CODES).indexOf(code)
    if (coupons.some(coupon => coupon.couponId === couponId)) throw new Refusal('这个兑换码已经用过了')

    const coupon = { ...found, couponId, stopUsage: timeText(Date.now() + 90 * DAY) }
    coupons.unshift(coupon)
    const card = toCouponReply(call, coupon)
    return isCard(coupon)
      ? { cardType: 'productCard', productCardInfo: card, couponMsg: '兑换成功' }
      : { cardType: 'coupon', couponInfo: card, couponMsg: '兑换成功', ...(found.isGift && GIFT) }
  },

  'POST /appointment_platform/user/preferential/replace_product_card': call => {
    const customer = customerOf(call)
    const card = customer.coupons.find(({ couponId }) => couponId === Number(call.data.productCardId))
    if (!card?.swapsFor || !isAvailable(card)) throw new Refusal('这张产品卡不能更换')
    const { swapsFor, ...old } = card
    customer.coupons = customer.coupons.filter(other => other !== card)
    if (call.data.replaceType === 'gift_card') addGiftMoney(customer, { own: swapsFor.giftMoney })
    else
      for (const { spuId, name } of call.chain.products.filter(({ spuId }) =>
        swapsFor.spuIds.includes(spuId),
      ))
        customer.coupons.unshift({
          ...old,
          couponId: old.couponId * 10_000 + spuId,
          name: `${name}体验券`,
          spuIds: [spuId],
        })
    return true
  },
  'GET /appointment_platform/preferential/preferential/get_student_preferential': call => {
    const { coupons, isStudent = false } = customerOf(call)
    const coupon = coupons.find(({ couponId }) => couponId === Number(call.data.id))
    return { isStudentPreferential: !!coupon?.isForStudents, isStudentMember: isStudent }
  },
  'GET /appointment_platform/preferential/preferential/get_staff_coupon_special_tips': () => ({
    tip: '员工券仅限本人和直系亲属使用，到店请出示工牌。',
  }),
}

function wallet(call: Call, cards: boolean) {
  const { statusType, type, applyIns } = call.data
  const replies = customerOf(call)
    .coupons.filter(coupon => isCard(coupon) === cards)
    .filter(coupon => isAvailable(coupon) === (statusType === 'available'))
    .map(coupon => toCouponReply(call, coupon))
    .filter(({ applyIn, template }) => applyIns.includes(applyIn) && (!type || template?.type === type))
  return pageOf(replies, call.data)
}

export function toCouponReply({ chain }: Call, coupon: Coupon): CouponReply {
  const { couponId, name, discount, stopUsage, type = 'decrease_coupon', spuIds = [], isUsed } = coupon
  const products = chain.products.filter(({ spuId }) => spuIds.includes(spuId))
  const applyIn: CouponScope = products.some(({ line }) => line === 'family') ? 'family' : 'zeva'
  const where = products.length
    ? products.map(product => product.name).join('、')
    : '青禾映和青禾映大师的产品'
  return {
    ...(isCard(coupon) ? { productCardId: couponId } : { couponId }),
    templateId: coupon.templateId ?? couponId % 1000,
    status: isUsed ? 'used' : coupon.isAbolished ? 'abolished' : 'unused',
    discount,
    stopUsage,
    bindAt: bindAtOf(coupon),
    startUsage: `${bindAtOf(coupon).slice(0, 10)} 00:00:00`,
    isLiveExclusive: coupon.isLiveExclusive,
    applyIn,
    template: {
      name,
      type,
      extend: {
        description: `适用于${where}，一次使用一张。`,
        showTag: where,
        replaceRule: coupon.swapsFor && {
          giftCard: { money: coupon.swapsFor.giftMoney },
          productCard: { spuIds: coupon.swapsFor.spuIds },
        },
      },
      limit: {
        product: { productGroup: spuIds },
        isAttachGiftCard: !coupon.isSpecial,
        isAttachRepairCoupon: true,
        isAttachOtherCoupon: true,
      },
    },
  }
}
