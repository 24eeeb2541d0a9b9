import { getCurrentScope, shallowReactive, watch, type WatchSource } from 'vue'
import { ignoreApiError, isRefusal, lacksLogin } from './apiError'
import { withLoading } from './notices'
import { joinPage, retryAfterSilence } from './pageLoads'

export interface Load<T> {
  /** Pages can change it after a change of their own. */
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

/** Loads the data of a page. Only the last of several loads counts, and none after the page is closed. */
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
  const page = joinPage(retryIfFailed)
  const hasEnded = () => scope?.active === false
  let last = 0

  async function reload() {
    if (hasEnded()) return
    const own = ++last
    const counts = () => own === last && !hasEnded()
    state.status = 'loading'
    try {
      const data = await (overlay === undefined ? load() : withLoading(overlay, load, page))
      if (counts()) Object.assign(state, { data, status: 'done' })
    } catch (failure) {
      ignoreApiError(failure)
      if (!counts()) return
      Object.assign(state, { refusal: reasonOf(failure), status: 'failed' })
      retryAfterSilence(failure, retryIfFailed, page)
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
