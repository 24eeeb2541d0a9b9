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
/** Where the purchase notes an order that may still be paid. */
export const LAST_ORDER = 'lastGiftCardOrder'

/** A friend has the link to a card. It opens nothing before the giver has confirmed the gift. */
export interface SharedGive {
  code: string
  greeting: Greeting
}

const fetchOwnCards = latest(() => fetchGiftCardList('all'))
const fetchGivenCards = latest(() => fetchGiftCardList('given'))

export const useGiftCards = defineStore('giftCard', {
  state: () => ({
    /** The one that ends first comes first. */
    allCardList: [] as GiftCard[],
    /** What friends have taken. */
    givenCardList: [] as GiftCard[],
    /** Gifts whose link is out and that are not confirmed, by the id of their card. */
    sharedGives: storage.get<Partial<Record<number, SharedGive>>>(SHARED_GIVES) ?? {},
    seriesList: [] as GiftCardSeries[],
    /** The face values on offer, and the range of one that is typed. */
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

    /** Changes something about the customer's cards, after which the wallet is loaded anew, whatever page they are on. */
    async changeWallet<T>(change: () => Promise<T>, hasArrived: () => Promise<boolean>) {
      try {
        const reply = await untilKnown(change, hasArrived)
        await loadAnew(this.loadWallet)
        return reply
      } catch (failure) {
        // the cards may have changed meanwhile: a friend has taken the gift
        if (isRefusal(failure)) void loadAnew(this.loadWallet)
        throw failure
      }
    },

    /** Binds a printed card by its code, and gives the words for the customer. The wallet has been loaded before. */
    async bind(code: string) {
      const known = this.allCardList.map(({ id }) => id)
      const words = await this.changeWallet(
        () => bindGiftCard(code),
        async () => {
          await this.loadWallet()
          return this.allCardList.some(({ id }) => !known.includes(id))
        },
      )
      return words ?? '绑定成功'
    },

    /** Takes back a card that no friend has taken yet. */
    cancelGive(id: number) {
      return this.changeWallet(
        () => cancelGivenGiftCard(id),
        async () => {
          await this.loadWallet()
          return this.allCardList.some(card => card.id === id && card.giveStatus === 'canceled')
        },
      )
    },

    /** Ends the gift of a card whose link a friend has. */
    async confirmGive(id: number, { code, greeting }: SharedGive) {
      this.noteShared(id, { code, greeting: { ...greeting } })
      const confirm = () => confirmGivenCard(code, greeting)
      await this.changeWallet(confirm, async () => {
        await this.getUserCardList()
        const isStillFree = this.allCardList.some(card => card.id === id && card.status === 'buy')
        // the friend has the link already: confirmed again without another tap
        if (isStillFree) await confirm()
        return true
      })
      this.noteShared(id, undefined)
    },
    noteShared(id: number, give: SharedGive | undefined) {
      this.sharedGives = { ...this.sharedGives, [id]: give }
      storage.set(SHARED_GIVES, this.sharedGives, DAY)
    },

    async getGiftCardTopicsList() {
      this.seriesList = await fetchGiftCardTopicsList()
    },
    async getGiftCardAmountList() {
      Object.assign(this, await fetchGiftCardAmount())
    },
  },
})
