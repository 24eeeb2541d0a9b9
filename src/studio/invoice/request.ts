import { validateEmail, validatePhone } from '@/core/validators'
import type { Title } from './records'
import { checkTitle } from './titles'

export interface RequestForm {
  title: Title
  note: string
  phone: string
  email: string
}

const CITIES_THAT_NEED_EMAIL = ['440100000', '310000000']
export const needsEmail = (cityId: string) => CITIES_THAT_NEED_EMAIL.includes(cityId)

export const isAmount = (money: string) => /^\d+(\.\d+)?$/.test(money) && Number(money) > 0

/** Whether the button is enabled. */
export const isFilled = ({ title, phone, email }: RequestForm, emailRequired: boolean) =>
  !!title.invoiceTitleName &&
  (title.invoiceTitleType !== 'company' || title.taxNum.length >= 15) &&
  !!(emailRequired ? email : email || phone)

/** The message for the first invalid field. */
export function checkRequest({ title, phone, email }: RequestForm, emailRequired: boolean) {
  const fault = checkTitle(title, 'form')
  if (fault) return fault
  if (!phone && !email) return '请填写收票人信息'
  if (phone && !validatePhone(phone)) return '请输入正确的收票人手机号'
  if ((email || emailRequired) && !validateEmail(email)) return '请输入正确的邮箱地址'
}

export const toRequest = (
  { title, note, phone, email }: RequestForm,
  orderNums: string[],
  money: string,
) => ({
  name: title.invoiceTitleName,
  // hsbz 1: price includes tax; fphxz 0: normal line
  detail: [{ goodsname: '摄影服务费', hsbz: 1, taxrate: 0.06, fphxz: 0, num: 1, price: money }],
  message: note,
  orderNums,
  serviceType: 'zeva_service',
  isNow: 1,
  phone,
  email,
  ...(title.invoiceTitleType === 'company' && {
    taxnum: title.taxNum,
    telephone: title.registerPhone,
    address: title.registerAddress,
    account: title.openBankName + title.bankAccountNo,
  }),
})
export type InvoiceRequest = ReturnType<typeof toRequest>
