/** Cards of a column that are rendered together. */
export interface Stretch<Item> {
  items: Item[]
  height: number
}

/** An element above the left column. Its height counts from the item with the index `from`. */
export interface Head {
  height: number
  from: number
}

const STRETCH = 4

/** Adds each item to the shorter column, or the left one if both are equal. */
export function toColumns<Item>(
  items: readonly Item[],
  heightOf: (item: Item) => number,
  gap = 0,
  head?: Head,
) {
  const columns = [0, 1].map(() => ({ height: 0, stretches: [] as Stretch<Item>[] }))
  const [left, right] = columns
  for (const [index, item] of items.entries()) {
    if (index === head?.from) left.height += head.height + gap
    const column = right.height < left.height ? right : left
    let stretch = column.stretches.at(-1)
    if (!stretch || stretch.items.length === STRETCH) {
      stretch = { items: [], height: 0 }
      column.stretches.push(stretch)
    }
    const height = heightOf(item) + gap
    stretch.items.push(item)
    stretch.height += height
    column.height += height
  }
  return columns.map(column => column.stretches)
}

const isSame = <Item>(a: Stretch<Item>, b?: Stretch<Item>) =>
  a.height === b?.height &&
  a.items.length === b.items.length &&
  a.items.every((item, at) => item === b.items[at])

/** Reuses the objects of unchanged parts, so that they are not re-rendered. */
export const keepUnchanged = <Item>(columns: Stretch<Item>[][], before: Stretch<Item>[][] = [[], []]) =>
  columns.map((stretches, side) =>
    stretches.map((stretch, at) => (isSame(stretch, before[side][at]) ? before[side][at] : stretch)),
  )
