import { pickBy } from 'es-toolkit'
import { validateBankAccount, validatePhoneLooseMode, validateTaxNumber } from '@/core/validators'
import { type InvoiceTitleData, type Title, type TitleType, toTitle } from './records'

const MOST_TITLES_OF_A_TYPE = 10

const TEXTS = {
  titlePage: { taxNum: '请正确填写单位税号', phone: '请正确填写注册电话' },
  form: { taxNum: '请正确填写税号', phone: '请输入正确的电话号码' },
}

/** The message for the first invalid field, in the words of the given page. */
export function checkTitle(title: Title, where: keyof typeof TEXTS) {
  if (!title.invoiceTitleName) return '请填写发票抬头'
  if (title.invoiceTitleType !== 'company') return
  if (!validateTaxNumber(title.taxNum)) return TEXTS[where].taxNum
  if (title.registerPhone && !validatePhoneLooseMode(title.registerPhone)) return TEXTS[where].phone
  if (title.bankAccountNo && !validateBankAccount(title.bankAccountNo)) return '请正确填写银行账号'
}

export const trimmed = (title: Title): Title => ({
  ...title,
  invoiceTitleName: title.invoiceTitleName.trim(),
})

export const titlesOfType = (titles: InvoiceTitleData[], type: TitleType) =>
  titles.filter(({ invoiceTitleType }) => invoiceTitleType === type)

const COMPANY_DETAILS = [
  'taxNum',
  'registerAddress',
  'registerPhone',
  'openBankName',
  'bankAccountNo',
] as const

/**
 * Changes the name. Details that were filled in for a company are removed with its name, and restored when
 * the name is entered again. Details typed by the customer stay until the name is empty.
 */
export function renamed(title: Title, invoiceTitleName: string, filledIn: Title): Title {
  const ofThisName = invoiceTitleName === filledIn.invoiceTitleName ? filledIn : toTitle()
  const details = COMPANY_DETAILS.map(field => {
    const isTyped = title[field] && title[field] !== filledIn[field]
    return [field, isTyped && invoiceTitleName ? title[field] : ofThisName[field]]
  })
  return { ...title, invoiceTitleName, ...Object.fromEntries(details) }
}

export const TITLE_CORRECTED = '抬头信息有更新，请确认后再提交'

/** Takes over from the saved title what the customer has left as it was `before`. */
export const corrected = (title: Title, before: Title, saved: Title): Title => ({
  ...title,
  ...pickBy(toTitle(saved), (_, field) => title[field] === before[field]),
})

/** The last one, if several are marked. */
export const defaultTitle = (titles: InvoiceTitleData[]) => titles.filter(({ isDefault }) => isDefault).at(-1)

/** The title to save after a request. Undefined when the name is new and the list is full. */
export function titleToKeep(title: Title, saved: InvoiceTitleData[]): Title | undefined {
  const name = title.invoiceTitleName.trim()
  const isKnown = saved.some(({ invoiceTitleName }) => invoiceTitleName === name)
  if (!isKnown && titlesOfType(saved, title.invoiceTitleType).length >= MOST_TITLES_OF_A_TYPE) return
  return { ...trimmed(title), isDefault: defaultTitle(saved)?.invoiceTitleName === name ? 1 : 0 }
}
