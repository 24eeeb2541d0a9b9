/** The group of the card that lies at this share, from 0 to 1, of all cards. */
export function groupAtShare(groups: { cards: unknown[] }[], share: number) {
  const owners = groups.flatMap(({ cards }, index) => cards.map(() => index))
  return owners.at(Math.min(Math.floor(share * owners.length), owners.length - 1))
}

/** The group that begins close to the left edge, if one does. `edges` are where they begin, in px. */
export function groupAtEdge(edges: number[], share: number) {
  if (share <= 0) return 0
  // a scroll position is rounded, and may never be quite at the end
  if (share > 0.999) return edges.length - 1
  const index = edges.findIndex(left => left > 0 && left < 150)
  return index < 0 ? undefined : index
}
