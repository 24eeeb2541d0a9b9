import { ACCOUNT_BRAND } from '@/core/host'
import { get, post, read } from '@/core/request'
import { getToken } from '@/core/session'

const brand = ACCOUNT_BRAND
const loginRequest = { loginRequest: true }
const partOfLogin = { partOfLogin: true }
/** The request layer adds `loginToken` to the reply of a login. */
const withToken = (login: Promise<unknown>) => login as Promise<{ loginToken: string }>

/** The proof of a solved captcha. */
export interface CaptchaProof {
  token: string
  tokenType: string
}

export interface SolvedCaptcha {
  lotNumber: string
  captchaOutput: string
  passToken: string
  genTime: string
}

export const fetchCaptchaTokenApi = (params: SolvedCaptcha & { phone: string }) =>
  post<CaptchaProof>('/user_auth/adapt_verification', { ...params, platform: brand })
export const fetchSmsCodeWithInvisibleApi = (params: CaptchaProof & { phone: string; type?: string }) =>
  post<void>('/appointment_platform/user/notify/get_sms_by_gee_test_token', {
    type: 'korvane_sms_code',
    ...params,
  })

export const loginByPassApi = (params: CaptchaProof & { phone: string; pass: string; tempToken?: string }) =>
  withToken(post<void>('/user_auth/login/pwd', { ...params, brand }, loginRequest))
export const loginByPhoneApi = (params: { phone: string; caption: string; temp_token?: string }) =>
  withToken(post<void>('/user_auth/wxLoginByPhone', { ...params, brand }, loginRequest))
export const loginByOnePassApi = (params: { phone: string; processId: string; accessCode: string }) =>
  post<CaptchaProof>('/user_auth/h5_local_verification', { ...params, platform: brand }, loginRequest)
export const loginByTokenTypeApi = (params: CaptchaProof & { tempToken: string | null }) =>
  withToken(post<void>('/user_auth/login_by_token', { ...params, brand }, loginRequest))
export const loginByTokenApi = (token: string) =>
  withToken(get<void>('/user_auth/login/token', { token, brand }, loginRequest))
export const getTokenByTempTokenApi = (tempToken: string) =>
  get<string>('/user_auth/getTokenByTemp', { brand, temp_token: tempToken }, partOfLogin)
export const getOpenIdApi = (token: string) =>
  read<string>('/user_auth/getOpenIdByToken', { token, brand }, partOfLogin)
export const getOpenIdByTempApi = (tempToken: string) =>
  get<{ openId: string }>('/user_auth/getWxSessionByTemp', { tempToken }, partOfLogin)
export const logoutApi = (token: Partial<CaptchaProof>) =>
  post<void>('/user_auth/logout_by_token', { brand, ...token }, { token: getToken() })
export const setPasswordApi = (password: string) =>
  post<void>('/appointment_platform/user/user/change_password_direct', { password })
export const forgetPasswordApi = (phone: string, captcha: string, password: string) =>
  post<void>('/appointment_platform/user/user/forget_user_password', { phone, captcha, password })
