import { getCurrentScope, ref, shallowReactive, watch, type WatchSource } from 'vue'
import { ignoreApiError, isRefusal, lacksLogin } from './apiError'
import { withLoading } from './notices'
import { registerLoad, retryWhenReconnected } from './pageLoads'

export interface Load<T> {
  /** A page can change it after its own requests. */
  data: T | undefined
  status: 'loading' | 'done' | 'failed'
  /** The message of a refused load. */
  refusal?: string
  /** The loading overlay is shown meanwhile. */
  readonly hasOverlay: boolean
  /** Loads again and keeps the current data until then, or after a failure. Never rejects. */
  reload: () => Promise<void>
}

interface Options {
  /** Reloads and clears the data when this changes, such as the city. */
  watch?: WatchSource | WatchSource[]
  /** Shows the loading overlay with this text. */
  overlay?: string
  /** False to wait for the first `reload`. The status is 'loading' until then. */
  immediate?: boolean
}

/** The message in place of "network error", if there is a better one. */
function reasonOf(failure: unknown) {
  if (isRefusal(failure)) return failure.message
  return lacksLogin(failure) ? '请先登录' : undefined
}

/**
 * Loads the data of a page. Ignores the result of a load when a newer one has started or the page was closed.
 */
export function useLoad<T>(
  load: () => Promise<T>,
  { watch: source, overlay, immediate = true }: Options = {},
): Load<T> {
  const state = shallowReactive<Load<T>>({
    data: undefined,
    status: 'loading',
    hasOverlay: overlay !== undefined,
    reload,
  })
  const scope = getCurrentScope()
  const retryIfFailed = () => state.status === 'failed' && reload()
  const page = registerLoad(retryIfFailed)
  const hasEnded = () => scope?.active === false
  let last = 0

  async function reload() {
    if (hasEnded()) return
    const id = ++last
    const isLatest = () => id === last && !hasEnded()
    state.status = 'loading'
    try {
      const data = await (overlay === undefined ? load() : withLoading(overlay, load, page))
      if (isLatest()) Object.assign(state, { data, status: 'done' })
    } catch (failure) {
      ignoreApiError(failure)
      if (!isLatest()) return
      Object.assign(state, { refusal: reasonOf(failure), status: 'failed' })
      retryWhenReconnected(failure, retryIfFailed, page)
    }
  }

  if (source)
    watch([source].flat(), () => {
      state.data = undefined
      void reload()
    })
  if (immediate) void reload()
  return state
}

/** True until the first load has ended. Reserves space for its data until it is known whether there are any. */
export function isAwaited(load: Load<unknown>) {
  const awaited = ref(true)
  watch(
    () => load.status,
    () => (awaited.value = false),
    { once: true },
  )
  return awaited
}
