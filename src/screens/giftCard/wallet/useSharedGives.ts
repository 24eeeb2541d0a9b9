import { ignoreApiError, isRefusal } from '@/core/apiError'
import { loadAnew } from '@/core/loadAnew'
import { confirm, toast } from '@/core/notices'
import { afterChanges, isUnderWay } from '@/core/turns'
import { useExclusive } from '@/core/useExclusive'
import type { GiftCard } from '@/studio/giftCard/records'
import { useGiftCards } from '@/studio/giftCard/store'

/** A wrong answer does no harm: the gift can be taken back, and a card that was not given can be given again. */
const askForLink = ({ money }: GiftCard) =>
  confirm({
    content: `好友收到¥${money}礼品卡的领取链接了吗？`,
    confirmText: '收到了',
    cancelText: '没有',
  })

/**
 * Returns a function that confirms gifts whose link a friend has, but whose confirmation has failed. Needs a
 * loaded wallet. `isHere` tells whether the customer is still looking at it.
 */
export function useSharedGives() {
  const giftCards = useGiftCards()

  async function confirmGive(id: number, isHere: () => boolean) {
    const give = giftCards.sharedGives[id]
    const card = giftCards.allCardList.find(own => own.id === id)
    // without a card, the wallet is being loaded again
    if (!give || !card) return
    // the confirmation had arrived after all
    if (card.status !== 'buy') return giftCards.saveSharedGive(id, undefined)
    if (give.isSharing) {
      const hasLink = isHere() ? await askForLink(card) : undefined
      if (hasLink === false) giftCards.saveSharedGive(id, undefined)
      if (!hasLink) return
    } else if (card.giveStatus === 'canceled') {
      // given and taken back, perhaps on another phone: the page to give the card asks the customer
      return
    }
    try {
      await giftCards.confirmGive(id, give)
      toast('礼品卡已送出，好友可以领取了')
    } catch (failure) {
      ignoreApiError(failure)
      if (!isRefusal(failure)) return
      giftCards.saveSharedGive(id, undefined)
      void confirm({ content: '有一张礼品卡没有送出，好友无法领取，请重新赠送', showCancel: false })
    }
  }

  return useExclusive(async (isHere: () => boolean) => {
    // the page to give the card may still be confirming it, and the wallet can be used meanwhile
    if (isUnderWay('giftCards')) {
      await afterChanges('giftCards')
      await loadAnew(giftCards.loadWallet)
    }
    for (const id of Object.keys(giftCards.sharedGives)) await confirmGive(Number(id), isHere)
  }).run
}
