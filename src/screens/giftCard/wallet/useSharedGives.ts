import { ignoreApiError, isRefusal } from '@/core/apiError'
import { loadAnew } from '@/core/loadAnew'
import { confirm, toast } from '@/core/notices'
import { afterChanges, isUnderWay } from '@/core/turns'
import { useExclusive } from '@/core/useExclusive'
import { useGiftCards } from '@/studio/giftCard/store'

/**
 * Returns a function that confirms gifts whose link a friend has, but whose confirmation has failed. Needs a
 * loaded wallet.
 */
export function useSharedGives() {
  const giftCards = useGiftCards()

  async function confirmGive(id: number) {
    const card = giftCards.allCardList.find(own => own.id === id)
    // the wallet is being loaded again
    if (!card) return
    // the confirmation had arrived after all
    if (card.status !== 'buy') return giftCards.saveSharedGive(id, undefined)
    // given and taken back, perhaps on another phone: the page to give the card asks the customer
    if (card.giveStatus === 'canceled') return
    try {
      await giftCards.confirmGive(id, giftCards.sharedGives[id]!)
      toast('礼品卡已送出，好友可以领取了')
    } catch (failure) {
      ignoreApiError(failure)
      if (!isRefusal(failure)) return
      giftCards.saveSharedGive(id, undefined)
      void confirm({ content: '有一张礼品卡没有送出，好友无法领取，请重新赠送', showCancel: false })
    }
  }

  return useExclusive(async () => {
    // the page to give the card may still be confirming it, and the wallet can be used meanwhile
    if (isUnderWay('giftCards')) {
      await afterChanges('giftCards')
      await loadAnew(giftCards.loadWallet)
    }
    for (const [id, give] of Object.entries(giftCards.sharedGives)) if (give) await confirmGive(Number(id))
  }).run
}
