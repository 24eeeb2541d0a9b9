import { reportError } from './monitor'

/** An amount as the back end sends it, sometimes as text. `records.ts` makes a number of it. */
export type Amount = number | string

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
