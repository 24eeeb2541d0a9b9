import { delay } from 'es-toolkit'
import {
  type Component,
  defineComponent,
  h,
  onBeforeMount,
  onBeforeUnmount,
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

/** A part of a page whose code is loaded after the page is drawn. */
export function lateComponent<T extends Component>(load: Load<T>) {
  const { code, fetchCode } = lateCode(load)
  return wrapperFor(code, fetchCode)
}

/** The overlay is not shown for shorter loads, in ms. */
const OVERLAY_DELAY = 300
const TIMEOUT = 20_000

/**
 * A layer that is loaded when a tap opens it. The customer sees an overlay while it loads. If that fails,
 * they see a message, and the layer counts as closed, so that the next tap tries again.
 */
export function lateLayer<T extends Component>(load: Load<T>) {
  const { code, fetchCode } = lateCode(load)

  async function fetchWithOverlay(closed: Promise<'closed'>) {
    const isHere = presence()
    const outcome = Promise.race([fetchCode(), delay(TIMEOUT), closed])
    const overlay = setTimeout(() => void withLoading('加载中', () => outcome), OVERLAY_DELAY)
    const ending = await outcome
    clearTimeout(overlay)
    if (!code.value && ending !== 'closed' && isHere()) toast('网络开小差了')
  }

  return wrapperFor(code, ({ attrs, emit }) => {
    let isLoading = false
    // a step back can close the viewer of pictures before its code is there
    const closed = new Promise<'closed'>(resolve => onBeforeUnmount(() => resolve('closed')))

    async function open() {
      if (code.value || isLoading) return
      if (attrs.modelValue === false || attrs.open === false) return void fetchCode()
      isLoading = true
      await fetchWithOverlay(closed)
      isLoading = false
      if (!code.value) for (const event of ['update:modelValue', 'update:open', 'closed']) emit(event, false)
    }
    onBeforeMount(open)
    onUpdated(open)
  })
}

/** Loads a module once. After a failure, loads again on the next use, and later by itself. */
export function lateCode<T>(load: Load<T>) {
  const code = shallowRef<T>()
  let loading: Promise<void> | undefined
  let failures = 0
  const fetchCode = () =>
    (loading ??= load()
      .then(module => void (code.value = module.default))
      .catch(failure => {
        loading = undefined
        ignoreApiError(failure)
        whenReconnected(fetchCode, ++failures)
      }))
  return { code, fetchCode }
}

/** Renders the component once its code is loaded. */
const wrapperFor = <T extends Component>(
  code: ShallowRef<T | undefined>,
  setUp: (context: SetupContext) => unknown,
) =>
  defineComponent({
    inheritAttrs: false,
    setup(_props, context) {
      setUp(context)
      return () => code.value && h(code.value, context.attrs, context.slots)
    },
  }) as Component as T
