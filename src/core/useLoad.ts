import { onScopeDispose, shallowReactive, watch, type WatchSource } from 'vue'
import { ignoreApiError } from './apiError'
import { withLoading } from './notices'

export interface Load<T> {
  /** May be assigned, after a change that the page itself has made. */
  data: T | undefined
  status: 'loading' | 'done' | 'failed'
  /** Asks again; what is there stays meanwhile, also when that fails. Never rejects. */
  reload: () => Promise<void>
}

interface Options {
  /** What the data belong to, such as the city. A change drops them and loads anew. */
  watch?: WatchSource | WatchSource[]
  /** The text of the overlay behind which it loads. */
  overlay?: string
}

/** The data of a page, asked for at once. The last load wins, and none outlives its page. */
export function useLoad<T>(load: () => Promise<T>, { watch: source, overlay }: Options = {}): Load<T> {
  const state = shallowReactive<Load<T>>({ data: undefined, status: 'loading', reload })
  let last = 0

  async function reload() {
    const own = ++last
    state.status = 'loading'
    try {
      const data = await (overlay === undefined ? load() : withLoading(overlay, load))
      if (own === last) Object.assign(state, { data, status: 'done' })
    } catch (failure) {
      ignoreApiError(failure)
      if (own === last) state.status = 'failed'
    }
  }

  if (source)
    watch([source].flat(), () => {
      state.data = undefined
      void reload()
    })
  onScopeDispose(() => last++)
  void reload()
  return state
}
