export const PASSWORD_MIN = 6
export const PASSWORD_MAX = 16

/** Letters, digits and marks of ASCII, but for blanks, "[", "\", "]", "{", "|" and "}". */
export const hasPasswordChars = (text: string) => /^[!-Z^-z~]+$/.test(text)
