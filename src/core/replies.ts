import { reportError } from './reportError'

/** An amount as the back end sends it, sometimes as text. `records.ts` makes a number of it. */
export type Amount = number | string

export const toAmount = (amount?: Amount) => Number(amount ?? 0)

/** A record as the back end sends it: some fields may be absent, and its amounts absent or text. */
export type Sent<T, Absent extends keyof T, Amounts extends keyof T = never> = Omit<T, Absent | Amounts> &
  Partial<Pick<T, Absent> & Record<Amounts, Amount>>

/** A page of a list as the back end sends it. */
export interface Rows<Row> {
  data?: Row[] | null
  total?: number | null
}

/** For a list that may be absent: `get<City[] | undefined>(…).then(orEmpty)`. */
export const orEmpty = <Row>(rows?: Row[] | null) => (Array.isArray(rows) ? rows : [])

/** For `usePagedList`: `get<Rows<PostReply> | undefined>(…).then(toPage(toPost))`. */
export const toPage =
  <Row, Item>(convert: (row: Row) => Item) =>
  (reply?: Rows<Row>) => ({ list: listOf(reply?.data, convert), total: reply?.total ?? 0 })

/** Converts the elements of a list that may be absent. One that cannot be read is reported and left out. */
export function listOf<Reply, Item>(replies: Reply[] | null | undefined, convert: (reply: Reply) => Item) {
  return orEmpty(replies).flatMap((reply): Item[] => {
    try {
      return [convert(reply)]
    } catch (failure) {
      reportError(failure)
      return []
    }
  })
}
