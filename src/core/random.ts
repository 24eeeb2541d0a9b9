const ALPHABET = 'zeva-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_bcfghijklpqrtvwxyz'
const LETTERS_AND_DIGITS = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ'

const draw = (alphabet: string, length: number) =>
  Array.from({ length }, () => alphabet[Math.floor(Math.random() * alphabet.length)]).join('')

/** For list items and log records. Not secure enough for secrets. */
export const randomId = (length = 21) => draw(ALPHABET, length)

export const randomWord = (length: number) => draw(LETTERS_AND_DIGITS, length)
