/**
 * Rounds to cents, half a cent away from zero. The small addend corrects values such as 1.005, which are
 * stored slightly lower.
 */
export const round2 = (amount: number) =>
  (Math.sign(amount) * Math.round(Math.abs(amount) * 100 + 1e-7)) / 100

/** Yuan to whole cents. */
export const toCents = (amount: number) => Math.round(round2(amount) * 100)

/** Adds amounts in cents. */
export const sumMoney = (...amounts: number[]) =>
  amounts.reduce((cents, amount) => cents + toCents(amount), 0) / 100

/** An amount as text, for sentences. Default: as many decimals as needed. Pages use `HPrice`. */
export const moneyText = (amount: number, decimals?: number) =>
  decimals === undefined ? String(round2(amount)) : round2(amount).toFixed(decimals)
