import { ref } from 'vue'

interface Options {
  /** After a tap, further ones do nothing until so many milliseconds have passed without any. */
  quiet?: number
}

/** Runs something that must not run twice at a time: a second tap while it runs does nothing. */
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
