import { defineStore } from 'pinia'
import { ApiError, isRefusal } from '@/core/apiError'
import { unlessLeft } from '@/core/navigation/presence'
import { whenReconnected } from '@/core/network'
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

/** Asks which number the account has, again and again until the back end has answered. */
async function currentPhone(): Promise<string | undefined> {
  try {
    return (await useUser().getUserInfo()).phone
  } catch (failure) {
    if (!(failure instanceof ApiError) || failure.refused) throw failure
    await new Promise<void>(resolve => whenReconnected(resolve))
    return currentPhone()
  }
}

/** What has been proven on the way to a new number. It is never saved, and spent when it has been used. */
export const usePhoneChange = defineStore('phoneChange', {
  state: () => ({
    /** How the customer has proven their present number, once they have. */
    rebindType: undefined as RebindType | undefined,
    /** The number that the account has been moved to. */
    rebindNewPhone: '',

    /** The numbers of the appeal that is being made. */
    oldPhone: '',
    newPhone: '',
    newPhoneIsProven: false,
    /** The new number of the appeal that was filed last. */
    filedPhone: '',
    /** Anybody may have followed its link: it fills a form, and proves nothing. */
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
    /** What an earlier appeal for the same account has said. */
    appealMaterial: ({ loadedAppeal, oldPhone }): AppealMaterial =>
      (loadedAppeal?.originalPhone === oldPhone && loadedAppeal.reviewMaterial) || {},
  },

  actions: {
    async moveAccount(newPhone: string, code: string) {
      const user = useUser()
      const type = this.rebindType === REBIND_TYPE.SMS ? 1 : 2
      await unlessLeft(checkPhoneCode(code, newPhone))
      try {
        await changePhone({ code, newPhone, oldPhone: user.base.phone ?? '', type })
      } catch (failure) {
        // without an answer, the change may have gone through
        if (isRefusal(failure) || (await currentPhone()) !== newPhone) throw failure
      }
      this.$patch({ rebindType: undefined, rebindNewPhone: newPhone })
      user.merge({ base: { phone: newPhone }, member: {} })
    },

    /** Other numbers need a code of their own. */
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
