const ALPHABET = 'zeva-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_bcfghijklpqrtvwxyz'
const LETTERS_AND_DIGITS = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ'

const draw = (alphabet: string, length: number) =>
  Array.from({ length }, () => alphabet[Math.floor(Math.random() * alphabet.length)]).join('')

/** An identifier for list items and log records; no secret. */
export const randomId = (length = 21) => draw(ALPHABET, length)

/** The same of letters and digits only. */
export const randomWord = (length: number) => draw(LETTERS_AND_DIGITS, length)
