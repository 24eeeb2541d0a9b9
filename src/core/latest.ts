/**
 * Wraps a function so that only its latest call counts: earlier ones resolve with undefined. For stores; pages
 * use `useLoad`.
 */
export function latest<Args extends unknown[], T>(load: (...args: Args) => Promise<T>) {
  let last = 0
  return async (...args: Args): Promise<T | undefined> => {
    const id = ++last
    try {
      const result = await load(...args)
      return id === last ? result : undefined
    } catch (failure) {
      if (id === last) throw failure
    }
  }
}
