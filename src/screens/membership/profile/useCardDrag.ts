import { useEventListener } from '@vueuse/core'
import { type Ref, ref } from 'vue'

/** A drag of more pixels than this turns the card, without waiting for the finger to lift. */
const THRESHOLD = 80
/** Less than this is the trembling of a tap. */
const SLOP = 6

/** Turns through `count` cards with a finger or the mouse. `offset` is how far the one in front is pulled. */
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

  /** A mouse clicks on what it has dragged. */
  function ignoreClickAfterDrag(click: MouseEvent) {
    if (hasMoved) click.stopPropagation()
    hasMoved = false
  }

  return { offset, start, ignoreClickAfterDrag }
}
