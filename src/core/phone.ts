const MOBILE_LENGTH = 11

/** The mobile number in a text that was typed or pasted: contacts keep it as "+86 138 0000 0001". */
export const mobileIn = (text: string) =>
  text
    .replace(/\D/g, '')
    .replace(/^(00)?86(?=1)/, '')
    .slice(0, MOBILE_LENGTH)

/** "13800000001" as "138****0001". */
export const maskPhone = (phone: string) =>
  phone.length < 7 ? phone : `${phone.slice(0, 3)}****${phone.slice(-4)}`
