import { defineStore } from 'pinia'
import { unlessLeft } from '@/core/navigation/presence'
import { untilKnown } from '@/core/untilKnown'
import { useUser } from '../user/store'
import { changePhone, checkPhoneCode, getRebindAppealDetail, rebindAppeal } from './api'
import {
  type Appeal,
  type AppealMaterial,
  type CarrierMaterial,
  type OrderMaterial,
  REBIND_TYPE,
  type RebindType,
} from './records'

/** The confirmed steps of a number change. Not saved, and cleared after use. */
export const usePhoneChange = defineStore('phoneChange', {
  state: () => ({
    /** Set once the current number is confirmed. */
    rebindType: undefined as RebindType | undefined,
    /** The account's new number after the change. */
    rebindNewPhone: '',

    /** The numbers of the current appeal. */
    oldPhone: '',
    newPhone: '',
    newPhoneIsProven: false,
    /** The new number of the last appeal that was sent. */
    filedPhone: '',
    /** An earlier appeal, from a link. It only fills in the form, since anyone can have the link. */
    loadedAppeal: undefined as Appeal | undefined,
  }),
  userFields: [
    'rebindType',
    'rebindNewPhone',
    'oldPhone',
    'newPhone',
    'newPhoneIsProven',
    'filedPhone',
    'loadedAppeal',
  ],

  getters: {
    /** Data of an earlier appeal for the same account. */
    appealMaterial: ({ loadedAppeal, oldPhone }): AppealMaterial =>
      (loadedAppeal?.originalPhone === oldPhone && loadedAppeal.reviewMaterial) || {},
  },

  actions: {
    async moveAccount(newPhone: string, code: string) {
      const user = useUser()
      const type = this.rebindType === REBIND_TYPE.SMS ? 1 : 2
      await unlessLeft(checkPhoneCode(code, newPhone))
      const oldPhone = user.base.phone ?? ''
      const hasArrived = async () => (await user.getUserInfo()).phone === newPhone
      await untilKnown('account', () => changePhone({ code, newPhone, oldPhone, type }), hasArrived)
      this.$patch({ rebindType: undefined, rebindNewPhone: newPhone })
      user.merge({ base: { phone: newPhone }, member: {} })
    },

    /** The new number has to be confirmed again after each change. */
    setAppealPhones(oldPhone: string, newPhone = '') {
      this.$patch({ oldPhone, newPhone, newPhoneIsProven: false })
    },
    async proveNewPhone(code: string) {
      const { newPhone } = this
      await checkPhoneCode(code, newPhone)
      this.newPhoneIsProven = newPhone === this.newPhone
    },
    async fileAppeal(reviewMaterial: OrderMaterial | CarrierMaterial) {
      const { oldPhone, newPhone } = this
      await rebindAppeal({ oldPhone, newPhone, reviewMaterial })
      this.filedPhone = newPhone
      this.setAppealPhones('')
    },
    async getAppealDetail(no: string) {
      const appeal = await getRebindAppealDetail(no)
      if (appeal) this.loadedAppeal = appeal
      return appeal
    },
  },
})
