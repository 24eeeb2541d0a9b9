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

/** Part of a page, without which the page is drawn until the code is there. */
export function lateComponent<T extends Component>(load: Load<T>) {
  const { code, fetchCode } = lateCode(load)
  return standInFor(code, () => code.value || fetchCode())
}

const UNNOTICED = 300
const PATIENCE = 20_000

/**
 * A layer that the customer opens with a tap, and waits for. When its code cannot be had, they read so, and the
 * layer counts as closed: the next tap opens it.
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

/** Code that fails is asked for again when it is next needed, and when the network is back. */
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

/** Takes the component's place in a template. */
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
