export function pageOf<Item>(
  items: Item[],
  { page = 1, pageSize = 20 }: { page?: number; pageSize?: number },
) {
  const start = (Number(page) - 1) * Number(pageSize)
  return { data: items.slice(start, start + Number(pageSize)), total: items.length }
}
