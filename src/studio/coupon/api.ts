import { listOf, type Paging, type Rows } from '@/core/replies'
import { get, post, read } from '@/core/request'
import { now } from '@/core/time'
import { type CouponReply, type CouponType, toCoupon } from './records'

const PREFERENTIAL = '/appointment_platform/preferential'
const OF_USER = '/appointment_platform/user'

interface WalletQuery extends Paging {
  statusType: 'available' | 'unavailable'
  /** Empty for all. */
  type?: CouponType | ''
}

const toCoupons = (replies?: CouponReply[] | null) =>
  listOf(replies, reply => toCoupon(reply, now()) ?? []).flat()
const toCouponPage = (reply?: Rows<CouponReply>) => ({
  list: toCoupons(reply?.data),
  total: reply?.total ?? 0,
})

export const getPreferentialCardList = ({ type, ...query }: WalletQuery) =>
  read<Rows<CouponReply> | undefined>(`${PREFERENTIAL}/coupon/multi_coupon_list`, {
    ...query,
    applyIns: ['zeva', 'family'],
    ...(type && { type }),
  }).then(toCouponPage)
export const getProductCardList = (query: Omit<WalletQuery, 'type'>) =>
  read<Rows<CouponReply> | undefined>(`${PREFERENTIAL}/product_card/multi_product_card_list`, {
    ...query,
    applyIns: ['zeva', 'family'],
  }).then(toCouponPage)

/** Loads a page of both lists, coupons and product cards. */
export async function getInvalidCoupons(paging: Paging) {
  const [coupons, cards] = await Promise.all([
    getPreferentialCardList({ ...paging, statusType: 'unavailable' }),
    getProductCardList({ ...paging, statusType: 'unavailable' }),
  ])
  return { list: [...coupons.list, ...cards.list], total: Math.max(coupons.total, cards.total) }
}

export const getAllPreferentialAndProductApi = () =>
  get<{ coupon?: CouponReply[]; productCard?: CouponReply[] } | undefined>(
    `${OF_USER}/coupon/preferential_cards`,
  ).then(reply => ({ coupon: toCoupons(reply?.coupon), productCard: toCoupons(reply?.productCard) }))

export interface BoundCardReply {
  cardType: 'coupon' | 'productCard'
  couponInfo?: CouponReply
  productCardInfo?: CouponReply
  /** A gift, which is shown with a picture. */
  isGiftCoupons?: boolean
  couponImg?: string
  couponMsg: string
}

/** Redeems the code of a coupon or product card. */
export const bindPreferentialCode = (preferentialCode: string) =>
  post<BoundCardReply>(`${OF_USER}/preferential/bind_preferential_code`, { preferentialCode }).then(
    ({ couponInfo, productCardInfo, ...reply }) => {
      const card = reply.cardType === 'coupon' ? couponInfo : productCardInfo
      // outdated cards can lack conditions: no list has them, but they can still be exchanged
      return { ...reply, coupon: card && toCoupon(card, now(), card.template?.limit ?? {}) }
    },
  )
export const replaceProductCard = (form: {
  productCardId: string
  replaceType: 'product_card' | 'gift_card'
}) => post<boolean | undefined>(`${OF_USER}/preferential/replace_product_card`, form)

export const getStudentCouponApi = (params: { id: string; type: 'coupon' | 'productCard' }) =>
  get<{ isStudentPreferential: boolean; isStudentMember: boolean }>(
    `${PREFERENTIAL}/preferential/get_student_preferential`,
    params,
  )
export const getStaffCouponTipsApi = () =>
  get<{ tip: string }>(`${PREFERENTIAL}/preferential/get_staff_coupon_special_tips`)
