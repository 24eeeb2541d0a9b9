import { randomUUID } from 'node:crypto'
import { TEMP_TOKEN_TIME_OUT, TOKEN_TIME_OUT } from '../../src/core/failureCodes'
import type { CaptchaProof } from '../../src/studio/login/api'
import { type Customer, newCustomer, SMS_CODE } from '../data/customers'
import { type Call, customerOf, Refusal, type Replies } from '../reply'

const CAPTCHA_PROOF: CaptchaProof = { token: 'captcha-solved', tokenType: 'captcha' }

/**
 * Tokens: "account-1" is the long-lived account token of customer 1, "temp-1" comes from their WeChat
 * sign-in, and each login makes a new login token.
 */
export const login: Replies = {
  'POST /user_auth/adapt_verification': ({ data }) => {
    if (data.passToken !== 'solved') throw new Refusal('请先完成安全验证')
    return CAPTCHA_PROOF
  },
  'POST /appointment_platform/user/notify/get_sms_by_gee_test_token': ({ chain, data }) => {
    checkCaptcha(data.token)
    checkPhone(data.phone)
    chain.codesSentTo.add(data.phone)
    return true
  },

  'POST /user_auth/login/pwd': call => {
    const { token, phone, pass, tempToken } = call.data
    checkCaptcha(token)
    checkTempToken(call, tempToken)
    const customer = customerByPhone(call, phone)
    if (!customer?.password || customer.password !== pass) throw new Refusal('手机号码或密码不正确')
    return startSession(call, customer)
  },
  'POST /user_auth/wxLoginByPhone': call => {
    const { phone, caption, temp_token } = call.data
    checkPhone(phone)
    takeSmsCode(call, phone, caption)
    checkTempToken(call, temp_token)
    return startSession(call, customerByPhone(call, phone) ?? register(call, phone))
  },
  'POST /user_auth/h5_local_verification': (call): CaptchaProof => {
    const { phone } = call.data
    checkPhone(phone)
    const { userId } = customerByPhone(call, phone) ?? register(call, phone)
    return { token: `account-${userId}`, tokenType: 'account' }
  },
  'POST /user_auth/login_by_token': call => {
    checkTempToken(call, call.data.tempToken)
    return startSession(call, accountOwner(call, call.data.token))
  },
  'GET /user_auth/login/token': call => startSession(call, accountOwner(call, call.data.token)),

  'GET /user_auth/getTokenByTemp': call => `account-${tempOwner(call, call.data.temp_token).userId}`,
  'POST /user_auth/getOpenIdByToken': call => `wechat-${accountOwner(call, call.data.token).userId}`,
  'GET /user_auth/getWxSessionByTemp': call => ({
    openId: `wechat-${tempOwner(call, call.data.tempToken).userId}`,
  }),
  'POST /user_auth/logout_by_token': ({ chain, token = '' }) => chain.sessions.delete(token),

  'POST /appointment_platform/user/user/change_password_direct': call => {
    customerOf(call).password = call.data.password
    return true
  },
  'POST /appointment_platform/user/user/change_user_password': call => {
    const customer = customerOf(call)
    if (customer.password !== call.data.password) throw new Refusal('原密码不正确')
    customer.password = call.data.passwordNew
    return true
  },
  'POST /appointment_platform/user/user/forget_user_password': call => {
    const { phone, captcha, password } = call.data
    takeSmsCode(call, phone, captcha)
    const customer = customerByPhone(call, phone)
    if (!customer) throw new Refusal('这个手机号码还没有注册')
    customer.password = password
    return true
  },
}

function startSession({ chain, logIn }: Call, { userId }: Customer) {
  const token = randomUUID()
  chain.sessions.set(token, userId)
  logIn(token)
  return true
}

function register({ chain }: Call, phone: string) {
  const userId = Math.max(...chain.customers.map(customer => customer.userId), ...chain.cancelledUserIds) + 1
  const customer = newCustomer(userId, phone)
  chain.customers.push(customer)
  return customer
}

export const customerByPhone = ({ chain }: Pick<Call, 'chain'>, phone: string) =>
  chain.customers.find(({ profile }) => profile.phone === phone)

function accountOwner({ chain }: Call, token: string) {
  const customer = chain.customers.find(({ userId }) => token === `account-${userId}`)
  if (!customer) throw new Refusal('登录已过期，请重新登录', TOKEN_TIME_OUT)
  return customer
}

function tempOwner({ chain }: Call, token: string) {
  const customer = chain.customers.find(({ userId }) => token === `temp-${userId}`)
  if (!customer) throw new Refusal('微信登录已过期，请重新登录', TEMP_TOKEN_TIME_OUT)
  return customer
}

/** Refuses a login that carries an expired WeChat token. */
function checkTempToken(call: Call, token?: string | null) {
  if (token) tempOwner(call, token)
}

function checkCaptcha(token: string) {
  if (token !== CAPTCHA_PROOF.token) throw new Refusal('请先完成安全验证')
}

export function checkPhone(phone: string) {
  if (!/^1\d{10}$/.test(phone)) throw new Refusal('请填写正确的手机号码')
}

export function checkSmsCode({ chain }: Pick<Call, 'chain'>, receiver: string, code: string) {
  if (code !== SMS_CODE || !chain.codesSentTo.has(receiver)) throw new Refusal('验证码不正确，请重新输入')
}

/** A code can be used once. */
export function takeSmsCode(call: Pick<Call, 'chain'>, receiver: string, code: string) {
  checkSmsCode(call, receiver, code)
  call.chain.codesSentTo.delete(receiver)
}
