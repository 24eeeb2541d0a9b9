import { shallowReactive } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { loadAnew } from '@/core/loadAnew'
import { toast, withLoading } from '@/core/notices'
import { settings } from '@/core/settings'
import { tellFailure } from '@/core/tellFailure'
import { unlessLoggedOut, untilKnown } from '@/core/untilKnown'
import { useExclusive } from '@/core/useExclusive'
import { useUser } from '../user/store'
import { bindPreferentialCode } from './api'
import type { CouponRecord } from './records'
import { useCoupons } from './store'

/** Prevents the red dot for a coupon that the customer has just entered. */
async function countAsRead() {
  const user = useUser()
  await user.getUserInfo()
  user.markCouponsRead()
}

/** Redeems codes. The page shows `swapping` in a `SwapDialog` and `giftPicture` in a `GiftCouponPop`. */
export function useRedeem(onRedeemed?: (coupon: CouponRecord | undefined) => unknown) {
  const state = shallowReactive({
    code: '',
    /** A card that can only be exchanged. */
    swapping: undefined as CouponRecord | undefined,
    giftPicture: '',
    redeem: useExclusive(redeem).run,
  })

  async function bind(code: string) {
    const coupons = useCoupons()
    // if the answer was lost, a new coupon in the wallet shows that it worked
    await unlessLoggedOut(coupons.getAllCoupon())
    const before = coupons.records.map(({ id }) => id)
    const arrived = () => coupons.records.find(({ id }) => !before.includes(id))
    const hasArrived = () => coupons.getAllCoupon().then(() => !!arrived())

    const reply = await untilKnown('coupons', () => bindPreferentialCode(code), hasArrived)
    await loadAnew(() => Promise.all([coupons.getAllCoupon(), countAsRead()]))
    return reply ?? { coupon: arrived(), couponMsg: '兑换成功', isGiftCoupons: false, couponImg: '' }
  }

  async function redeem(): Promise<void> {
    const code = state.code.trim()
    if (!code) return toast('请输入优惠券兑换码')
    const reply = await withLoading('兑换中', () => bind(code))
      .catch(tellFailure)
      .catch(ignoreApiError)
    if (!reply) return
    state.code = ''
    onRedeemed?.(reply.coupon)
    if (reply.coupon?.canReplace) return void (state.swapping = reply.coupon)

    toast(reply.couponMsg)
    if (reply.isGiftCoupons)
      state.giftPicture = reply.couponImg || `${settings.imageHost}/coupon/activity_coupon.png`
  }

  return state
}
