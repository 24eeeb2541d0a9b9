// a library, since browsers offer `crypto.subtle` only over https
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** Proves to the back end that the request comes from the app, for this customer and time. */
export const exchangeProof = (key: string, now: number, userId: number) =>
  bytesToHex(sha256(utf8ToBytes(`${key}:${Math.floor(now / 1000)}:${userId}`)))
