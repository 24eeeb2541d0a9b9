// The browser's own digest is missing over plain http.
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** Tells the back end that an exchange comes from the app, for this customer, now. */
export const exchangeProof = (key: string, now: number, userId: number) =>
  bytesToHex(sha256(utf8ToBytes(`${key}:${Math.floor(now / 1000)}:${userId}`)))
