import { reportError } from './reportError'

/** An amount in a reply, which can be text. `records.ts` converts it. */
export type Amount = number | string

export const toAmount = (amount?: Amount) => Number(amount ?? 0)

/**
 * A record in a reply: the fields `Absent` are optional, and the fields `Amounts` are optional and can be
 * text.
 */
export type Sent<T, Absent extends keyof T, Amounts extends keyof T = never> = Omit<T, Absent | Amounts> &
  Partial<Pick<T, Absent> & Record<Amounts, Amount>>

/** Asks for a page of a list. */
export interface Paging {
  page: number
  pageSize: number
}

/** A page of a list in a reply. */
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

/** Converts the elements of an optional list. An element that throws is reported and left out. */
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
