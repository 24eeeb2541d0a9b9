import { defineStore } from 'pinia'
import { fetchNewlyGetMedal, hideMedalPopup } from './api'
import type { Medal } from './records'

export const useMedals = defineStore('medal', {
  state: () => ({
    /** New medals that were not announced yet. */
    newlyGetMedal: [] as Medal[],
  }),
  userFields: ['newlyGetMedal'],

  actions: {
    async getNewlyMedal() {
      this.newlyGetMedal = await fetchNewlyGetMedal()
    },
    async markAnnounced(medals: Medal[]) {
      const recordIds = medals.map(({ recordId }) => recordId)
      await hideMedalPopup(recordIds)
      this.newlyGetMedal = this.newlyGetMedal.filter(({ recordId }) => !recordIds.includes(recordId))
    },
  },
})
