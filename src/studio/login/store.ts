import { defineStore } from 'pinia'
import { sensors } from '@/core/analytics'
import { ApiError, ignoreApiError, lacksLogin } from '@/core/apiError'
import { getToken, session, setToken } from '@/core/session'
import { shell } from '@/core/shell/bridge'
import { TEMP_TOKEN_TIME_OUT, TOKEN_NOT_BIND } from '@/core/silentCodes'
import { DAY, storage } from '@/core/storage'
import { useCart } from '../cart/store'
import type { User } from '../user/records'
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

const wasRefused = (failure: unknown): failure is ApiError => failure instanceof ApiError && failure.refused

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
  snapshot: { restore: ['loginOptions', 'loginPhone', 'rejectRouter'], write: () => ({ token: '' }) },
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

    /** Trades the WeChat sign-in's token for that of the account; empty when it stands for none. */
    async getTokenByTemp() {
      const temp = tempToken()
      if (!temp) return ''
      try {
        const token = await getTokenByTempTokenApi(temp)
        this.stashToken({ token })
        return token
      } catch (failure) {
        if (!wasRefused(failure)) throw failure
        // a WeChat identity without an account is joined to the one that logs in next
        if (failure.code !== TOKEN_NOT_BIND) storage.remove('temp_token')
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

    /** Logs in with what is stored: false for a stranger. Fails when the back end could not be asked. */
    async loginByToken() {
      const own = getToken()
      for (const token of [await this.tradeAccountToken(), shell()?.xStreamId, own])
        if (token && (await this.loginByLoginToken(token))) return true
      // another login may have come first
      if (getToken() === own) setToken('')
      return false
    },
    async tradeAccountToken() {
      const token = this.accountToken().token || (await this.getTokenByTemp())
      if (!token) return ''
      try {
        return (await loginByTokenApi(token)).loginToken
      } catch (failure) {
        if (!wasRefused(failure)) throw failure
        this.clearAccountToken()
        return ''
      }
    },
    /** False when the token is no longer good. */
    async loginByLoginToken(token: string) {
      try {
        this.loadMore(await useUser().getUserInfo(token))
        return true
      } catch (failure) {
        if (lacksLogin(failure)) return false
        throw failure
      }
    },

    loginByPass({ password: pass, ...params }: CaptchaProof & { phone: string; password: string }) {
      return this.interactiveLogin(temp =>
        loginByPassApi({ ...params, pass, ...(temp && { tempToken: temp }) }),
      )
    },
    loginByCaptcha({ phone, captcha }: { phone: string; captcha: string }) {
      return this.interactiveLogin(temp =>
        loginByPhoneApi({ phone, caption: captcha, ...(temp && { temp_token: temp }) }),
      )
    },
    async loginByOnePass(params: { phone: string; processId: string; accessCode: string }) {
      const { token, tokenType } = await loginByOnePassApi(params)
      const account = { token, tokenType }
      return this.interactiveLogin(temp => loginByTokenTypeApi({ ...account, tempToken: temp }), account)
    },
    async interactiveLogin(
      login: (tempToken: string | null) => Promise<{ loginToken: string }>,
      account?: CaptchaProof,
    ) {
      try {
        const { loginToken } = await login(tempToken())
        // the SMS code is used up: should the next call fail, a silent login goes on from here
        if (!useUser().base.id) {
          this.clearAccountToken()
          setToken(loginToken)
        }
        return await this.replaceLogin(loginToken, account)
      } catch (failure) {
        if (failure instanceof ApiError && failure.code === TEMP_TOKEN_TIME_OUT) {
          storage.remove('temp_token')
          this.clearAccountToken()
        }
        throw failure
      }
    },
    /** Logs in with a token of perhaps another customer: no account token may lead back to the one before. */
    async replaceLogin(loginToken: string, account?: CaptchaProof) {
      const user = await useUser().getUserInfo(loginToken)
      this.clearAccountToken()
      if (account) this.stashToken(account)
      else this.getTokenByTemp().catch(ignoreApiError)
      return this.loadMore(user)
    },

    /** Loads who is logged in, and what goes with them. */
    async getUserInfo() {
      return this.loadMore(await useUser().getUserInfo())
    },
    loadMore(user: User) {
      this.userAuthInfo.unionId = user.unionId
      void this.getOpenIdByToken()
      loadCoupons().catch(ignoreApiError) // whoever needs them asks again
      useCart().getShopCartTotalCount().catch(ignoreApiError)
      return user
    },

    async userSignOut() {
      const { token, tokenType } = this.accountToken()
      await logoutApi({ ...(token && { token }), ...(tokenType && { tokenType }) }).catch(failure => {
        // whom the back end no longer knows is signed out there already
        if (!lacksLogin(failure)) throw failure
      })
      this.resetUser()
      useUser().showLoginTip = true
    },

    /** The one reset of everything that belongs to a customer, tokens included. */
    resetUser() {
      useUser().forgetCustomer()
      setToken('')
      storage.remove('temp_token')
      this.clearAccountToken()
    },

    /** Logs in with the token of a link. One that does not work changes nothing. */
    async loginByXStreamId(token: string) {
      const user = await session.renew(this.replaceLogin(token))
      sensors.login(user.id)
    },
  },
})
