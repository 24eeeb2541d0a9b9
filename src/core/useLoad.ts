import { getCurrentScope, shallowReactive, watch, type WatchSource } from 'vue'
import { ignoreApiError, isRefusal, lacksLogin } from './apiError'
import { withLoading } from './notices'
import { joinPage, retryAfterSilence } from './pageLoads'

export interface Load<T> {
  /** May be assigned, after a change that the page itself has made. */
  data: T | undefined
  status: 'loading' | 'done' | 'failed'
  /** Why the back end has refused the last load. */
  refusal?: string
  /** It loads behind the overlay, which says that it is on its way. */
  readonly hasOverlay: boolean
  /** Asks again; what is there stays meanwhile, also when that fails. Never rejects. */
  reload: () => Promise<void>
}

interface Options {
  /** What the data belong to, such as the city. A change drops them and loads anew. */
  watch?: WatchSource | WatchSource[]
  /** The text of the overlay behind which it loads. */
  overlay?: string
  /** False when the page itself asks for the first load; until then it counts as loading. */
  immediate?: boolean
}

/** What to say in place of a failure of the network. */
function reasonOf(failure: unknown) {
  if (isRefusal(failure)) return failure.message
  return lacksLogin(failure) ? '请先登录' : undefined
}

/** The data of a page, asked for at once. The last load wins, and none outlives its page. */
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
