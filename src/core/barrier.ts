/**
 * A step of the start that pages may wait for. The first waiter waits for its end; one that comes while
 * another waits, or after the end, gets what is known by then.
 */
export function barrier<T>(current: () => T) {
  let ended = false
  let release: ((value: T) => void) | undefined
  return {
    wait: (): Promise<T> =>
      ended || release ? Promise.resolve(current()) : new Promise(resolve => (release = resolve)),
    end(value: T) {
      ended = true
      release?.(value)
    },
  }
}
