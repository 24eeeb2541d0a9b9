import { randomUUID } from 'node:crypto'
import { PHONE_IS_REGISTERED } from '../../src/core/failureCodes'
import { type Appeal, AUDIT_STATUS, type PhoneState } from '../../src/studio/phoneChange/records'
import type { Chain } from '../data'
import { AUDIT_TEXTS, type FiledAppeal } from '../data/appeals'
import { isAvailable } from '../data/coupons'
import { balanceOf, type Customer } from '../data/customers'
import { DAY, dateText } from '../data/times'
import { customerOf, Refusal, type Replies } from '../reply'
import { hasOpenOrder } from './account'
import { checkPhone, checkSmsCode, customerByPhone, takeSmsCode } from './login'

/** Changes an account's phone number. Appeals work without a login, since the old number is lost. */
export const phoneChange: Replies = {
  'POST /bsc-support/user/checkPhoneCode': ({ chain, data }) => {
    checkPhone(data.phone)
    checkSmsCode({ chain }, data.phone, data.code)
    return true
  },
  'POST /bsc-support/user/checkPhonePassword': ({ chain, data }) => {
    const { password } = ownerOf(chain, data.phone)
    if (!password || password !== data.password) throw new Refusal('密码不正确')
    return true
  },
  'GET /bsc-support/user/phoneState': ({ chain, data }): PhoneState => {
    if (data.type === '2') return stateOf(chain, ownerOf(chain, data.phone))
    checkIsFree(chain, data.phone)
    return UNUSED
  },
  'POST /bsc-support/user/changePhoneToNew': call => {
    const { code, oldPhone, newPhone } = call.data
    if (customerOf(call).profile.phone !== oldPhone) throw new Refusal('原手机号与当前账号不符')
    takeSmsCode(call, newPhone, code)
    moveAccount(call.chain, oldPhone, newPhone)
    return true
  },

  'POST /bsc-support/user/createAccountAudit': ({ chain, data }) => {
    const { oldPhone, newPhone, reviewMaterial } = data
    checkMayMove(chain, oldPhone, newPhone)
    if (chain.appeals.some(appeal => appeal.originalPhone === oldPhone && isUndecided(appeal)))
      throw new Refusal('这个账号已有申诉在审核中，请耐心等待')
    // random, because the number alone gives access to the appeal
    const no = `SS${randomUUID().replaceAll('-', '')}`
    chain.appeals.unshift({
      no,
      originalPhone: oldPhone,
      newPhone,
      reviewMaterial,
      status: AUDIT_STATUS.WAITING_AUDIT,
    })
    return true
  },
  'GET /bsc-support/user/getAuditDetailByAccountAuditNo': ({ chain, data }): Appeal => {
    const appeal = chain.appeals.find(({ no }) => no === data.accountAuditNo)
    if (!appeal) throw new Refusal('没有找到这条申诉')
    return { ...appeal, statusTxt: AUDIT_TEXTS[appeal.status] }
  },
}

export const isUndecided = ({ status }: FiledAppeal) => status < AUDIT_STATUS.PASS

/** Approves an appeal, or rejects it when the account can no longer change its number. */
export function passAppeal(chain: Chain, appeal: FiledAppeal) {
  try {
    moveAccount(chain, appeal.originalPhone, appeal.newPhone)
    appeal.status = AUDIT_STATUS.PASS
  } catch (failure) {
    if (!(failure instanceof Refusal)) throw failure
    Object.assign(appeal, { status: AUDIT_STATUS.AUTO_FAIL, auditMessage: failure.message })
  }
}

const UNUSED: PhoneState = {
  canNextAction: true,
  hasUncompletedOrder: false,
  hasChangePhoneInTimeLimit: false,
  hasCompletedOrder: false,
  hasUserPreferential: false,
}

function stateOf(chain: Chain, customer: Customer): PhoneState {
  const nextChange = (customer.phoneChangedAt ?? 0) + 180 * DAY
  const hasChangePhoneInTimeLimit = nextChange > Date.now()
  const hasUncompletedOrder = hasOpenOrder(chain, customer)
  return {
    canNextAction: !hasUncompletedOrder && !hasChangePhoneInTimeLimit,
    hasUncompletedOrder,
    hasChangePhoneInTimeLimit,
    nextChangePhoneTime: hasChangePhoneInTimeLimit ? dateText(nextChange) : undefined,
    hasCompletedOrder: chain.orders.some(
      ({ userId, status }) => userId === customer.userId && status === 'finished',
    ),
    hasUserPreferential: customer.coupons.some(isAvailable) || balanceOf(customer).giftCardMoney > 0,
  }
}

function ownerOf(chain: Chain, phone: string) {
  const customer = customerByPhone({ chain }, phone)
  if (!customer) throw new Refusal('这个手机号码还没有注册')
  return customer
}

function checkIsFree(chain: Chain, phone: string) {
  checkPhone(phone)
  if (customerByPhone({ chain }, phone)) throw new Refusal('新手机号已注册', Number(PHONE_IS_REGISTERED))
}

function checkMayMove(chain: Chain, oldPhone: string, newPhone: string) {
  const { hasUncompletedOrder, hasChangePhoneInTimeLimit } = stateOf(chain, ownerOf(chain, oldPhone))
  if (hasUncompletedOrder) throw new Refusal('订单未完成，暂不可更改')
  if (hasChangePhoneInTimeLimit) throw new Refusal('每半年仅可修改一次')
  checkPhone(newPhone)
  // without `PHONE_IS_REGISTERED`: the app shows no message for that code, and has no dialog for it here
  if (customerByPhone({ chain }, newPhone)) throw new Refusal('新手机号已注册')
}

function moveAccount(chain: Chain, oldPhone: string, newPhone: string) {
  checkMayMove(chain, oldPhone, newPhone)
  const customer = ownerOf(chain, oldPhone)
  customer.profile.phone = newPhone
  customer.phoneChangedAt = Date.now()
}
