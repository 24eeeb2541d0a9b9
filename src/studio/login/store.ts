import { defineStore } from 'pinia'
import { sensors } from '@/core/analytics'
import { ApiError, ignoreApiError, lacksLogin, Outdated } from '@/core/apiError'
import { TEMP_TOKEN_TIME_OUT, TOKEN_NOT_BIND } from '@/core/failureCodes'
import { keepTrying } from '@/core/keepTrying'
import { silently } from '@/core/request'
import { getToken, session, setToken } from '@/core/session'
import { shell } from '@/core/shell/bridge'
import { DAY, storage } from '@/core/storage'
import { userData } from '@/core/userData'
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

/** Storage key, also read by `app/earlyRequests.ts`. */
const UNION_ID = 'unionId'

/** What the login pages do after the login. */
interface LoginOptions {
  back: boolean
  notPass: boolean
  returnUrl: string
  /** Set by the first page of a login, so that later ones keep the options. */
  isSetOptions: boolean
}

const noOptions = (): LoginOptions => ({ back: true, notPass: false, returnUrl: '', isSetOptions: false })

/** From WeChat's sign-in; valid for a few minutes. */
const tempToken = () => storage.get<string>('temp_token')

/** Unlike `isRefusal`, also true when the token has expired. */
const wasRefused = (failure: unknown): failure is ApiError => failure instanceof ApiError && failure.refused

// imported late, to keep their code out of the start of the app
const loadCoupons = async () => silently((await import('../coupon/store')).useCoupons().getAllCoupon)
const tidyUpCart = async () => (await import('../cart/store')).useCart().tidyUp()

export const useAuth = defineStore('auth', {
  state: () => ({
    loginCode: '',
    /** The long-lived account token. A silent login exchanges it for a login token. */
    token: '',
    tokenType: '',
    /** After a restart, the union id is that of the last visit until the silent login has ended. */
    userAuthInfo: { openId: '', unionId: storage.get<string>(UNION_ID) ?? '' },
    loginOptions: noOptions(),
    loginPhone: '',
    /** The address that needed a login. */
    rejectRouter: '',
  }),
  snapshot: { restore: ['loginOptions', 'loginPhone', 'rejectRouter'], write: () => ({ token: '' }) },
  userFields: ['loginCode', 'userAuthInfo'],
  userStorage: [UNION_ID],

  actions: {
    /** Not from the state, since another tab can have signed out. */
    accountToken(): CaptchaProof {
      return {
        token: storage.get<string>('login_token') ?? '',
        tokenType: storage.get<string>('login_token_type') ?? '',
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

    /** Exchanges the token of WeChat's sign-in for an account token. Empty when no account is linked. */
    async getTokenByTemp() {
      const temp = tempToken()
      if (!temp) return ''
      try {
        const token = await getTokenByTempTokenApi(temp)
        this.stashToken({ token })
        return token
      } catch (failure) {
        if (!wasRefused(failure)) throw failure
        // keep the token of an unlinked WeChat identity: the next login links it
        if (failure.code !== TOKEN_NOT_BIND) storage.remove('temp_token')
        return ''
      }
    },

    /** Loads the customer's WeChat id for payments, in the background. */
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
        // the next login tries again
        ignoreApiError(failure)
      }
    },

    /**
     * Logs in with stored tokens. False when there is none or they are invalid. Rejects when no answer came.
     */
    async loginByToken() {
      const tokenBefore = getToken()
      const newToken = await this.tradeAccountToken()
      // another tab has logged in somebody else meanwhile, and keeps its login
      if (getToken() !== tokenBefore && userData.isReplaced()) throw new Outdated()
      for (const token of [newToken, shell()?.xStreamId, tokenBefore])
        if (token && (await this.loginByLoginToken(token))) return true
      // keep the token of another login that was faster
      if (getToken() === tokenBefore) {
        setToken('')
        this.setUnionId('')
      }
      return false
    },
    setUnionId(unionId: string) {
      this.userAuthInfo.unionId = unionId
      storage.set(UNION_ID, unionId)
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
    /** False when the token has expired. */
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
        // the SMS code is used up, so save the login token: if the next call fails, a silent login uses it
        if (!useUser().base.id) {
          this.clearAccountToken()
          setToken(loginToken)
          userData.beginLogin()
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
    /**
     * Uses a login token, perhaps of another customer, and replaces the previous customer's account token.
     */
    async replaceLogin(loginToken: string, account?: CaptchaProof) {
      const user = await useUser().getUserInfo(loginToken)
      this.clearAccountToken()
      if (account) this.stashToken(account)
      else this.getTokenByTemp().catch(ignoreApiError)
      return this.loadMore(user)
    },

    /** Loads the customer and their coupons. */
    async getUserInfo() {
      return this.loadMore(await useUser().getUserInfo())
    },
    loadMore(user: User) {
      this.setUnionId(user.unionId)
      void silently(this.getOpenIdByToken)
      // pages that need the coupons load them again after a failure
      loadCoupons().catch(ignoreApiError)
      void keepTrying(tidyUpCart)
      return user
    },

    async userSignOut() {
      const { token, tokenType } = this.accountToken()
      await logoutApi({ ...(token && { token }), ...(tokenType && { tokenType }) }).catch(failure => {
        // a 401 means that the session has already ended
        if (!lacksLogin(failure)) throw failure
      })
      this.resetUser()
      useUser().showLoginTip = true
    },

    /** Removes everything that belongs to the customer, including tokens. */
    resetUser() {
      useUser().forgetCustomer()
      setToken('')
      userData.setOwner(undefined)
      storage.remove('temp_token')
      this.clearAccountToken()
    },

    /** Logs in with the token of a link. An invalid token changes nothing. */
    async loginByXStreamId(token: string) {
      const user = await session.renew(this.replaceLogin(token))
      sensors.login(user.id)
    },
  },
})
