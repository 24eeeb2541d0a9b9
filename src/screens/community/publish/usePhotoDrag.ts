import { useEventListener, useTimeoutFn } from '@vueuse/core'
import { type Ref, shallowRef } from 'vue'

const LONG_PRESS = 350
/** Movement in px that does not end a long press. */
const MOVE_TOLERANCE = 8
/** A photo that is dropped up to this far (px) above the strip is deleted. */
const STRIP_TOLERANCE = 80
/** The dragged copy stops this far above the strip, so that the strip's text stays visible. */
const CLEARANCE = 48

type Element = Readonly<Ref<HTMLElement | null>>
interface Point {
  x: number
  y: number
}

interface Drop {
  sort: (oldPosition: number, newPosition: number) => void
  remove: (index: number) => void
}

/** Drags a photo after a long press, or at once with a mouse. */
export function usePhotoDrag(grid: Element, strip: Element, { sort, remove }: Drop) {
  /** The position is relative to the page's top left corner. */
  const drag = shallowRef<Point & { index: number; isOverStrip: boolean }>()
  let press: (Point & { index: number; pointerId: number }) | undefined
  let measured: { tiles: DOMRect[]; strip: DOMRect; page: DOMRect }
  let hasDragged = false

  function begin() {
    const tiles = [...grid.value!.querySelectorAll('.tile')].map(tile => tile.getBoundingClientRect())
    const page = strip.value!.offsetParent!.getBoundingClientRect()
    measured = { tiles, page, strip: strip.value!.getBoundingClientRect() }
    hasDragged = true
    follow(press!)
  }
  const longPress = useTimeoutFn(begin, LONG_PRESS, { immediate: false })

  function follow({ x, y }: Point) {
    const { page, strip } = measured
    const hasMoved = y !== press!.y
    drag.value = {
      index: press!.index,
      x: x - page.x,
      y: Math.min(y, strip.top - CLEARANCE) - page.y,
      isOverStrip: hasMoved && y + STRIP_TOLERANCE > strip.top,
    }
  }

  function end() {
    longPress.stop()
    press = drag.value = undefined
  }

  useEventListener('pointermove', ({ x, y, pointerId, pointerType }) => {
    if (pointerId !== press?.pointerId) return
    if (drag.value) return follow({ x, y })
    if (Math.hypot(x - press.x, y - press.y) < MOVE_TOLERANCE) return
    longPress.stop()
    if (pointerType === 'mouse') begin()
  })

  useEventListener('pointerup', ({ x, y, pointerId }) => {
    if (pointerId !== press?.pointerId) return
    const dropped = drag.value
    end()
    if (!dropped) return
    if (dropped.isOverStrip) return remove(dropped.index)
    const target = measured.tiles.findIndex(
      tile => x >= tile.left && x <= tile.right && y >= tile.top && y <= tile.bottom,
    )
    if (target >= 0 && target !== dropped.index) sort(dropped.index, target)
  })

  useEventListener('pointercancel', end)
  // prevents scrolling, which would cancel the drag
  useEventListener(grid, 'touchmove', move => drag.value && move.preventDefault(), { passive: false })

  return {
    drag,
    startPress({ x, y, pointerId, button }: PointerEvent, index: number) {
      if (press || button) return
      press = { x, y, pointerId, index }
      hasDragged = false
      longPress.start()
    },
    /** False for the click after a drag. Clicks by keyboard have `detail` 0. */
    isTap: ({ detail }: MouseEvent) => !detail || !hasDragged,
  }
}
