import { ref } from 'vue'

/** Runs something that must not run twice at a time: a second tap while it runs does nothing. */
export function useExclusive<Args extends unknown[], T>(run: (...args: Args) => Promise<T>) {
  const running = ref(false)
  async function once(...args: Args): Promise<T | undefined> {
    if (running.value) return
    running.value = true
    try {
      return await run(...args)
    } finally {
      running.value = false
    }
  }
  return { running, run: once }
}
