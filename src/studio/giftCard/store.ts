import { defineStore } from 'pinia'
import { isRefusal } from '@/core/apiError'
import { latest } from '@/core/latest'
import { loadAnew } from '@/core/loadAnew'
import { DAY, storage } from '@/core/storage'
import { untilKnown } from '@/core/untilKnown'
import { useUser } from '../user/store'
import {
  bindGiftCard,
  cancelGivenGiftCard,
  confirmGivenCard,
  fetchGiftCardAmount,
  fetchGiftCardList,
  fetchGiftCardTopicsList,
  type Greeting,
} from './api'
import { type GiftCard, giftCardMapByType, type GiftCardSeries } from './records'

const SHARED_GIVES = 'sharedGiftCards'
/** Storage key of the last order, which may still be paid. */
export const LAST_ORDER = 'lastGiftCardOrder'

/** A gift whose link was shared. The link only works after the giver has confirmed. */
interface SharedGive {
  code: string
  greeting: Greeting
  /** The sharing has not ended. If the phone has closed the app meanwhile, only the customer knows how it did. */
  isSharing?: boolean
}

/** From the storage, since another tab can have saved one. */
const readSharedGives = () => storage.get<Partial<Record<number, SharedGive>>>(SHARED_GIVES) ?? {}

const fetchOwnCards = latest(() => fetchGiftCardList('all'))
const fetchGivenCards = latest(() => fetchGiftCardList('given'))

export const useGiftCards = defineStore('giftCard', {
  state: () => ({
    /** Cards that expire first come first. */
    allCardList: [] as GiftCard[],
    /** Cards that friends have accepted. */
    givenCardList: [] as GiftCard[],
    /** Shared gifts that are not confirmed yet, by card id. */
    sharedGives: readSharedGives(),
    seriesList: [] as GiftCardSeries[],
    /** Values on offer, and the limits for a custom value. */
    amountList: [] as number[],
    minCustomizeAmount: 0,
    maxCustomizeAmount: 0,
  }),
  userFields: ['allCardList', 'givenCardList', 'sharedGives'],
  userStorage: [SHARED_GIVES, LAST_ORDER],

  getters: {
    cardsByStatus: state => giftCardMapByType([...state.allCardList, ...state.givenCardList]),
  },

  actions: {
    async getUserCardList() {
      this.allCardList = (await fetchOwnCards()) ?? this.allCardList
    },
    async getGivenCardList() {
      this.givenCardList = (await fetchGivenCards()) ?? this.givenCardList
    },
    async loadWallet() {
      await Promise.all([useUser().getUserMoney(), this.getUserCardList(), this.getGivenCardList()])
    },

    /**
     * Makes a change to the customer's cards and reloads the wallet, even if the customer has left the page.
     */
    async changeWallet<T>(change: () => Promise<T>, hasArrived: () => Promise<boolean>) {
      try {
        const reply = await untilKnown('giftCards', change, hasArrived)
        await loadAnew(this.loadWallet)
        return reply
      } catch (failure) {
        // a refusal can mean that a friend has taken the card
        if (isRefusal(failure)) void loadAnew(this.loadWallet)
        throw failure
      }
    },

    /** Binds a printed card by its code and returns the message for the customer. Needs a loaded wallet. */
    async bind(code: string) {
      let known: number[] = []
      const message = await this.changeWallet(
        () => {
          known = this.allCardList.map(({ id }) => id)
          return bindGiftCard(code)
        },
        async () => {
          await this.loadWallet()
          return this.allCardList.some(({ id }) => !known.includes(id))
        },
      )
      return message ?? '绑定成功'
    },

    /** Takes back a card that was not accepted yet. */
    cancelGive(id: number) {
      return this.changeWallet(
        () => cancelGivenGiftCard(id),
        async () => {
          await this.loadWallet()
          return this.allCardList.some(card => card.id === id && card.giveStatus === 'canceled')
        },
      )
    },

    /** Confirms a gift after its link was shared. */
    async confirmGive(id: number, { code, greeting }: SharedGive) {
      this.saveSharedGive(id, { code, greeting: { ...greeting } })
      const confirm = () => confirmGivenCard(code, greeting)
      await this.changeWallet(confirm, async () => {
        await this.getUserCardList()
        const isStillFree = this.allCardList.some(card => card.id === id && card.status === 'buy')
        // the friend already has the link, so confirm again without asking
        if (isStillFree) await confirm()
        return true
      })
      this.saveSharedGive(id, undefined)
    },
    saveSharedGive(id: number, give: SharedGive | undefined) {
      this.sharedGives = { ...readSharedGives(), [id]: give }
      storage.set(SHARED_GIVES, this.sharedGives, 30 * DAY)
    },

    async getGiftCardTopicsList() {
      this.seriesList = await fetchGiftCardTopicsList()
    },
    async getGiftCardAmountList() {
      Object.assign(this, await fetchGiftCardAmount())
    },
  },
})
