/** Validators for form fields. Forms have the messages. */
const matches = (pattern: RegExp) => (value: string) => pattern.test(value)

export const validatePhone = matches(/^1[0-9]{10}$/)
/** Also allows "0571-8888888". */
export const validatePhoneLooseMode = matches(/^[0-9-]+$/)
export const validateSmscode = matches(/^[0-9]{6}$/)
export const validateEmailCode = validateSmscode
export const validateTaxNumber = matches(/^([A-Z0-9]{15}|[A-Z0-9]{17}|[A-Z0-9]{18}|[A-Z0-9]{20})$/)
export const validateBankAccount = matches(/^[0-9]{8,30}$/)
export const validateEmail = matches(/^[\w.\u4e00-\u9fa5-]+@[\w.-]+\.[A-Za-z]{2,8}$/)
/** @unused */
export const validateUserName = matches(/^[\w\u4e00-\u9fa5]{1,20}$/)
