/** Cards of a column that are rendered together. */
export interface Segment<Item> {
  items: Item[]
  height: number
}

/** An element above the left column. Its height counts from the item with the index `from`. */
export interface Head {
  height: number
  from: number
}

const SEGMENT_SIZE = 4

/** Adds each item to the shorter column, or the left one if both are equal. */
export function toColumns<Item>(
  items: readonly Item[],
  heightOf: (item: Item) => number,
  gap = 0,
  head?: Head,
) {
  const columns = [0, 1].map(() => ({ height: 0, segments: [] as Segment<Item>[] }))
  const [left, right] = columns
  for (const [index, item] of items.entries()) {
    if (index === head?.from) left.height += head.height + gap
    const column = right.height < left.height ? right : left
    let segment = column.segments.at(-1)
    if (!segment || segment.items.length === SEGMENT_SIZE) {
      segment = { items: [], height: 0 }
      column.segments.push(segment)
    }
    const height = heightOf(item) + gap
    segment.items.push(item)
    segment.height += height
    column.height += height
  }
  return columns.map(column => column.segments)
}

const isSame = <Item>(a: Segment<Item>, b?: Segment<Item>) =>
  a.height === b?.height &&
  a.items.length === b.items.length &&
  a.items.every((item, at) => item === b.items[at])

/** Reuses the objects of unchanged parts, so that they are not re-rendered. */
export const keepUnchanged = <Item>(columns: Segment<Item>[][], before: Segment<Item>[][] = [[], []]) =>
  columns.map((segments, side) =>
    segments.map((segment, at) => (isSame(segment, before[side][at]) ? before[side][at] : segment)),
  )
