import { useEventListener } from '@vueuse/core'
import { type Ref, ref } from 'vue'

/** Drag distance in px that turns the card, before the finger is lifted. */
const THRESHOLD = 80
/** Shorter movements (px) count as a tap: fingers slip. */
const SLOP = 10

/** Swipes through `count` cards. `offset` is the current drag distance. */
export function useCardDrag(index: Ref<number>, count: number) {
  const offset = ref(0)
  let startX: number | undefined
  let hasMoved = false

  function start({ clientX }: PointerEvent) {
    startX = clientX
    hasMoved = false
  }
  function end() {
    startX = undefined
    offset.value = 0
  }

  useEventListener(
    'pointermove',
    ({ clientX }) => {
      if (startX === undefined) return
      const distance = clientX - startX
      hasMoved ||= Math.abs(distance) > SLOP
      if (hasMoved) offset.value = distance
      if (Math.abs(distance) <= THRESHOLD) return
      index.value = Math.min(count - 1, Math.max(0, index.value - Math.sign(distance)))
      end()
    },
    { passive: true },
  )
  useEventListener(['pointerup', 'pointercancel'], end)

  /** A mouse also fires a click after a drag. */
  function ignoreClickAfterDrag(click: MouseEvent) {
    if (hasMoved) click.stopPropagation()
    hasMoved = false
  }

  return { offset, start, ignoreClickAfterDrag }
}
