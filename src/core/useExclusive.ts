import { ref } from 'vue'

interface Options {
  /** Debounce in ms: drops calls that follow each other faster. */
  quiet?: number
}

/**
 * Wraps a function so that calls are ignored while one is running. `HButton` does this by itself; use it for
 * everything else.
 */
export function useExclusive<Args extends unknown[], T>(
  run: (...args: Args) => Promise<T>,
  { quiet = 0 }: Options = {},
) {
  const running = ref(false)
  let lastTap = -Infinity
  async function once(...args: Args): Promise<T | undefined> {
    const isTooSoon = performance.now() - lastTap < quiet
    lastTap = performance.now()
    if (running.value || isTooSoon) return
    running.value = true
    try {
      return await run(...args)
    } finally {
      running.value = false
    }
  }
  return { running, run: once }
}
