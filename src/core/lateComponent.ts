import { delay } from 'es-toolkit'
import {
  type Component,
  defineComponent,
  h,
  onBeforeMount,
  onUpdated,
  type SetupContext,
  type ShallowRef,
  shallowRef,
} from 'vue'
import { ignoreApiError } from './apiError'
import { presence } from './navigation/presence'
import { whenReconnected } from './network'
import { toast, withLoading } from './notices'

type Load<T> = () => Promise<{ default: T }>

/** A part of a page that is loaded late. The page is rendered without it. */
export function lateComponent<T extends Component>(load: Load<T>) {
  const { code, fetchCode } = lateCode(load)
  return standInFor(code, () => code.value || fetchCode())
}

const UNNOTICED = 300
const PATIENCE = 20_000

/**
 * A layer that is loaded when a tap opens it. The customer sees an overlay while it loads. If that fails,
 * they see a message, and the layer counts as closed, so that the next tap tries again.
 */
export function lateLayer<T extends Component>(load: Load<T>) {
  const { code, fetchCode } = lateCode(load)

  async function awaitCode() {
    const isHere = presence()
    const outcome = Promise.race([fetchCode(), delay(PATIENCE)])
    const overlay = setTimeout(() => void withLoading('加载中', () => outcome), UNNOTICED)
    await outcome
    clearTimeout(overlay)
    if (!code.value && isHere()) toast('网络开小差了')
  }

  return standInFor(code, ({ attrs, emit }) => {
    let isAwaited = false

    async function open() {
      if (code.value || isAwaited) return
      if (attrs.modelValue === false || attrs.open === false) return void fetchCode()
      isAwaited = true
      await awaitCode()
      isAwaited = false
      if (!code.value) for (const event of ['update:modelValue', 'update:open', 'closed']) emit(event, false)
    }
    onBeforeMount(open)
    onUpdated(open)
  })
}

/** After a failure, loads again on the next use and when the network is back. */
function lateCode<T>(load: Load<T>) {
  const code = shallowRef<T>()
  let loading: Promise<void> | undefined
  const fetchCode = () =>
    (loading ??= load()
      .then(module => void (code.value = module.default))
      .catch(failure => {
        ignoreApiError(failure)
        whenReconnected(fetchCode)
      })
      .finally(() => (loading = undefined)))
  return { code, fetchCode }
}

/** Renders the component once its code is loaded. */
const standInFor = <T extends Component>(
  code: ShallowRef<T | undefined>,
  use: (context: SetupContext) => unknown,
) =>
  defineComponent({
    inheritAttrs: false,
    setup(_props, context) {
      use(context)
      return () => code.value && h(code.value, context.attrs, context.slots)
    },
  }) as Component as T
