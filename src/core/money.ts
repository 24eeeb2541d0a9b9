/** Half a cent counts as a whole one, in both directions; the nudge makes up for 1.005 being stored as less. */
export const round2 = (amount: number) =>
  (Math.sign(amount) * Math.round(Math.abs(amount) * 100 + 1e-7)) / 100

/** Adds amounts in cents. */
export const sumMoney = (...amounts: number[]) =>
  amounts.reduce((cents, amount) => cents + Math.round(round2(amount) * 100), 0) / 100

/** The figure of an amount, for a sentence; without `decimals` it has those that it needs. Pages use `HPrice`. */
export const moneyText = (amount: number, decimals?: number) =>
  decimals === undefined ? String(round2(amount)) : round2(amount).toFixed(decimals)
