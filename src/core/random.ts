const ALPHABET = 'zeva-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_bcfghijklpqrtvwxyz'

/** An identifier for list items and log records; no secret. */
export const randomId = (length = 21) =>
  Array.from({ length }, () => ALPHABET[Math.floor(Math.random() * ALPHABET.length)]).join('')
