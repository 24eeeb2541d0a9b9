import { reportError } from './reportError'

/** An amount as the back end sends it, sometimes as text. `records.ts` makes a number of it. */
export type Amount = number | string

export const toAmount = (amount?: Amount) => Number(amount ?? 0)

/** A record as the back end sends it: some fields may be absent, and its amounts absent or text. */
export type Sent<T, Absent extends keyof T, Amounts extends keyof T = never> = Omit<T, Absent | Amounts> &
  Partial<Pick<T, Absent> & Record<Amounts, Amount>>

/** Converts a list of a reply, which may be absent. An element that cannot be read is reported and left out. */
export function listOf<Reply, Item>(replies: readonly Reply[] | undefined, convert: (reply: Reply) => Item) {
  return (replies ?? []).flatMap((reply): Item[] => {
    try {
      return [convert(reply)]
    } catch (failure) {
      reportError(failure)
      return []
    }
  })
}
