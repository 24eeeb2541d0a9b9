const MOBILE_LENGTH = 11

/** Extracts the mobile number from typed or pasted text, such as "+86 138 0000 0001". */
export const mobileIn = (text: string) =>
  text
    .replace(/\D/g, '')
    .replace(/^(00)?86(?=1)/, '')
    .slice(0, MOBILE_LENGTH)

/** "13800000001" becomes "138****0001". */
export const maskPhone = (phone: string) =>
  phone.length < 7 ? phone : `${phone.slice(0, 3)}****${phone.slice(-4)}`
