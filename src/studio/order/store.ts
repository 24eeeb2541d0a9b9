import { defineStore } from 'pinia'

export const useOrders = defineStore('order', {
  state: () => ({
    /** The list that the orders tab opens with, by its place in `TABS`. */
    currentTab: 0,
  }),
  userFields: ['currentTab'],
})
