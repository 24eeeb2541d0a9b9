import { createHash } from 'node:crypto'

/** A random generator with a seed. */
export function createRandom(...seeds: unknown[]) {
  let count = 0
  const next = () => createHash('sha256').update(`${seeds} ${count++}`).digest().readUInt32BE() / 2 ** 32

  function pick<T>(items: readonly T[], weightOf: (item: T) => number = () => 1) {
    const weights = items.map(weightOf)
    let rest = next() * weights.reduce((sum, weight) => sum + weight, 0)
    return items[weights.findIndex(weight => (rest -= weight) < 0)]
  }

  return { chance: (odds: number) => next() < odds, pick }
}

export type Random = ReturnType<typeof createRandom>
