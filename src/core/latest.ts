/**
 * A load of which only the last one started counts: one that is overtaken gives nothing, and its failure is
 * nobody's concern any more. For the actions of a store; a page has `useLoad`.
 */
export function latest<Args extends unknown[], T>(load: (...args: Args) => Promise<T>) {
  let last = 0
  return async (...args: Args): Promise<T | undefined> => {
    const own = ++last
    try {
      const result = await load(...args)
      return own === last ? result : undefined
    } catch (failure) {
      if (own === last) throw failure
    }
  }
}
