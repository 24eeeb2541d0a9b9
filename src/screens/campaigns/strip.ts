/** The group at a scroll position, given as a share from 0 to 1. */
export function groupAtShare(groups: { cards: unknown[] }[], share: number) {
  const groupOfCard = groups.flatMap(({ cards }, index) => cards.map(() => index))
  return groupOfCard.at(Math.min(Math.floor(share * groupOfCard.length), groupOfCard.length - 1))
}

/** The group that begins near the left edge, if any. `edges` are the groups' positions in px. */
export function groupAtEdge(edges: number[], share: number) {
  if (share <= 0) return 0
  // scroll positions are rounded, so the end may be 0.9995
  if (share > 0.999) return edges.length - 1
  const index = edges.findIndex(left => left > 0 && left < 150)
  return index < 0 ? undefined : index
}
