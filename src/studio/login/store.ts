import { defineStore } from 'pinia'
import { sensors } from '@/core/analytics'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { session, setToken } from '@/core/session'
import { TEMP_TOKEN_TIME_OUT, TOKEN_NOT_BIND } from '@/core/silentCodes'
import { forgetUser, resetUserFields } from '@/core/snapshot'
import { DAY, storage } from '@/core/storage'
import { useCart } from '../cart/store'
import { fetchUserInfo } from '../user/api'
import { useUser } from '../user/store'
import {
  type CaptchaProof,
  getOpenIdApi,
  getOpenIdByTempApi,
  getTokenByTempTokenApi,
  loginByOnePassApi,
  loginByPassApi,
  loginByPhoneApi,
  loginByTokenApi,
  loginByTokenTypeApi,
  logoutApi,
} from './api'

/** What the login pages do after a login. */
interface LoginOptions {
  back: boolean
  notPass: boolean
  returnUrl: string
  /** A login flow has set them; later pages of the flow leave them alone. */
  isSetOptions: boolean
}

const noOptions = (): LoginOptions => ({ back: true, notPass: false, returnUrl: '', isSetOptions: false })

/** Left by the WeChat sign-in, for a few minutes. */
const tempToken = () => storage.get<string>('temp_token')

/** Coupons bring the price engine with them, which the start of the app does without. */
const loadCoupons = async () => (await import('../coupon/store')).useCoupons().getAllCoupon()

export const useAuth = defineStore('auth', {
  state: () => ({
    loginCode: '',
    /** The long-lived token of the account: a silent login trades it for a fresh login token. */
    token: '',
    tokenType: '',
    userAuthInfo: { openId: '', unionId: '' },
    loginOptions: noOptions(),
    loginPhone: '',
    /** The address that asked for a login. */
    rejectRouter: '',
  }),
  snapshot: { restore: ['loginOptions', 'loginPhone', 'rejectRouter'], conceal: () => ({ token: '' }) },
  userFields: ['loginCode', 'userAuthInfo'],

  actions: {
    accountToken(): CaptchaProof {
      return {
        token: this.token || (storage.get<string>('login_token') ?? ''),
        tokenType: this.tokenType || (storage.get<string>('login_token_type') ?? ''),
      }
    },
    stashToken({ token, tokenType = '' }: { token: string; tokenType?: string }) {
      storage.set('login_token', token, 30 * DAY)
      storage.set('login_token_type', tokenType, 30 * DAY)
      Object.assign(this, { token, tokenType })
    },
    clearAccountToken() {
      storage.remove('login_token')
      storage.remove('login_token_type')
      Object.assign(this, { token: '', tokenType: '' })
    },

    setLoginOptions(options: Partial<LoginOptions>) {
      if (!this.loginOptions.isSetOptions)
        this.loginOptions = { ...noOptions(), ...options, isSetOptions: true }
    },
    clearLoginOptions() {
      this.loginOptions = noOptions()
    },

    /** Trades the WeChat sign-in's token for that of the account; empty when there is none. */
    async getTokenByTemp() {
      const temp = tempToken()
      if (!temp) return ''
      try {
        const token = await getTokenByTempTokenApi(temp)
        this.stashToken({ token })
        return token
      } catch (failure) {
        ignoreApiError(failure)
        // a WeChat identity without an account is joined to the one that logs in next
        const isUnbound = failure instanceof ApiError && failure.code === TOKEN_NOT_BIND
        if (!isUnbound) storage.remove('temp_token')
        return ''
      }
    },

    /** The customer's WeChat id, for payments. Nobody waits for it. */
    async getOpenIdByToken() {
      const user = useUser()
      if (user.base.openId) return
      try {
        const { token } = this.accountToken()
        const temp = tempToken()
        const openId =
          (token && (await getOpenIdApi(token))) || (temp && (await getOpenIdByTempApi(temp)).openId) || ''
        user.merge({ base: { openId }, member: {} })
        this.userAuthInfo.openId = openId
      } catch (failure) {
        // asked again after the next login
        ignoreApiError(failure)
      }
    },

    /** Logs in with what is stored: true when it worked. */
    async loginByToken() {
      const token = this.accountToken().token || (await this.getTokenByTemp())
      if (!token) return false
      try {
        await loginByTokenApi(token)
        return true
      } catch (failure) {
        ignoreApiError(failure)
        // without an answer the token may still be good
        if (failure instanceof ApiError && failure.refused) this.clearAccountToken()
        return false
      }
    },

    async loginByPass({ password: pass, ...params }: CaptchaProof & { phone: string; password: string }) {
      await this.interactiveLogin(temp =>
        loginByPassApi({ ...params, pass, ...(temp && { tempToken: temp }) }),
      )
      void this.getTokenByTemp()
    },
    async loginByCaptcha({ phone, captcha }: { phone: string; captcha: string }) {
      await this.interactiveLogin(temp =>
        loginByPhoneApi({ phone, caption: captcha, ...(temp && { temp_token: temp }) }),
      )
      void this.getTokenByTemp()
    },
    async loginByOnePass(params: { phone: string; processId: string; accessCode: string }) {
      const account = await this.interactiveLogin(async temp => {
        const proof = await loginByOnePassApi(params)
        await loginByTokenTypeApi({ ...proof, tempToken: temp })
        return proof
      })
      this.stashToken(account)
    },
    async interactiveLogin<T>(login: (tempToken: string | null) => Promise<T>) {
      try {
        const result = await login(tempToken())
        this.handOver()
        return result
      } catch (failure) {
        if (failure instanceof ApiError && failure.code === TEMP_TOKEN_TIME_OUT) {
          storage.remove('temp_token')
          this.clearAccountToken()
        }
        throw failure
      }
    },

    /** Loads who is logged in and what goes with them. */
    async getUserInfo() {
      const user = await useUser().getUserInfo()
      this.userAuthInfo.unionId = user.unionId
      void this.getOpenIdByToken()
      loadCoupons().catch(ignoreApiError) // whoever needs them asks again
      return user
    },

    async userSignOut() {
      const { token, tokenType } = this.accountToken()
      await logoutApi({ ...(token && { token }), ...(tokenType && { tokenType }) }).catch(failure => {
        // whom the back end no longer knows is signed out there already
        if (!(failure instanceof ApiError && failure.code === 401)) throw failure
      })
      this.resetUser()
      useUser().showLoginTip = true
    },

    /** The one reset of everything that belongs to a customer, tokens included. */
    resetUser() {
      session.end()
      forgetUser()
      storage.remove('temp_token')
      this.clearAccountToken()
    },

    /**
     * The session is over and the customer no longer counts as logged in. Their stored records stay until it is
     * known who comes next: mostly they themselves.
     */
    dropUser() {
      if (useUser().isLoggedIn) resetUserFields()
    },

    /** A login token of perhaps somebody else has been set: nothing may lead back to the customer before. */
    handOver() {
      session.end({ keepToken: true })
      this.clearAccountToken()
      this.dropUser()
    },

    /** Logs in with the token of a link. One that does not work changes nothing. */
    async loginByXStreamId(token: string) {
      await session.renew(
        fetchUserInfo({ token }).then(() => {
          setToken(token)
          this.handOver()
        }),
      )
      await this.getTokenByTemp()
      sensors.login((await this.getUserInfo()).id)
      await useCart().getShopCartTotalCount().catch(ignoreApiError)
      return true
    },
  },
})
