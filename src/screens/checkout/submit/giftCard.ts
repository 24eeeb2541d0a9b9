import { partition } from 'es-toolkit'
import { round2, sumMoney } from '@/core/money'

interface Priced {
  isSpecialCoupon: boolean
  priceObj: { money: number }
}

export const totalOf = (priced: Priced[]) => sumMoney(...priced.map(({ priceObj }) => priceObj.money))

/**
 * Divides the gift-card money among the bookings. A company's money cannot be combined with special coupons,
 * so bookings without one come first.
 */
export function spreadGiftCard(
  priced: Priced[],
  {
    giftCardMoney = 0,
    corporateGiftCardMoney = 0,
  }: { giftCardMoney?: number; corporateGiftCardMoney?: number },
) {
  const [special, plain] = partition(priced, ({ isSpecialCoupon }) => isSpecialCoupon)
  const unavailable = special.length ? Math.max(0, round2(corporateGiftCardMoney - totalOf(plain))) : 0
  const available = round2(giftCardMoney - unavailable)

  const shares = priced.map(() => 0)
  for (const booking of [...plain, ...special])
    shares[priced.indexOf(booking)] = Math.min(
      round2(available - sumMoney(...shares)),
      booking.priceObj.money,
    )
  return { available, unavailable, shares }
}
