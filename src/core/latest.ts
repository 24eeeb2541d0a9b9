/**
 * Only the last call counts: earlier ones resolve with undefined. For store actions; pages use `useLoad`.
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
