import { topLayer } from '@/core/navigation/layers'

/** What lies there now: a button or a link, or else the page. */
const partAt = (x: number, y: number) => document.elementFromPoint(x, y)?.closest('a, button, label, .page')

const readTap = ({ changedTouches: [{ clientX: x, clientY: y }], timeStamp: at }: TouchEvent) => {
  return { x, y, at, part: partAt(x, y), layer: topLayer() }
}
let lastTap: ReturnType<typeof readTap> | undefined
let touchedAt = 0

/**
 * Drops the second half of a double tap if the first one has opened or closed a layer, or moved away what it hit. It
 * would hit the button to pay below that of a sheet, or open the first product that a search has found.
 */
function dropSecondTap(event: TouchEvent) {
  const before = lastTap
  const tap = (lastTap = readTap(event))
  // from the first tap's end to the second one's start, as phones do: slow fingers rest longer on the screen
  if (!before || touchedAt - before.at > 300 || Math.hypot(tap.x - before.x, tap.y - before.y) > 30) return
  const hasChanged = tap.layer !== before.layer || partAt(before.x, before.y) !== before.part
  if (hasChanged && event.cancelable) event.preventDefault()
}

/** Listens to the touched element itself, since a closing sheet can be gone when the finger is lifted. */
export function watchTap({ target, timeStamp }: TouchEvent) {
  touchedAt = timeStamp
  const touched = target as HTMLElement
  touched.addEventListener('touchend', dropSecondTap, { once: true })
}
