import { defineStore } from 'pinia'
import { latest } from '@/core/latest'
import { fetchGiftCardAmount, fetchGiftCardList, fetchGiftCardTopicsList } from './api'
import { type GiftCard, giftCardMapByType, type GiftCardSeries } from './records'

const fetchOwnCards = latest(() => fetchGiftCardList('all'))
const fetchGivenCards = latest(() => fetchGiftCardList('given'))

export const useGiftCards = defineStore('giftCard', {
  state: () => ({
    /** The one that ends first comes first. */
    allCardList: [] as GiftCard[],
    /** What friends have taken. */
    givenCardList: [] as GiftCard[],
    seriesList: [] as GiftCardSeries[],
    /** The face values on offer, and the range of one that is typed. */
    amountList: [] as number[],
    minCustomizeAmount: 0,
    maxCustomizeAmount: 0,
  }),
  userFields: ['allCardList', 'givenCardList'],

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
    async getGiftCardTopicsList() {
      this.seriesList = await fetchGiftCardTopicsList()
    },
    async getGiftCardAmountList() {
      Object.assign(this, await fetchGiftCardAmount())
    },
  },
})
