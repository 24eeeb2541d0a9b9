import { topLayer } from '@/core/navigation/layers'
import { topPage } from '@/core/navigation/stack'

let lastTap = { page: topPage(), layer: topLayer(), x: 0, y: 0, at: -Infinity }

/**
 * Drops the second half of a double tap if the first one has changed the page, or opened or closed a layer. It would
 * hit what lies there now, such as the button to pay below that of a sheet.
 */
export function dropSecondTap(event: TouchEvent) {
  const { clientX: x, clientY: y } = event.changedTouches[0]
  const tap = { page: topPage(), layer: topLayer(), x, y, at: event.timeStamp }
  const isDouble = tap.at - lastTap.at < 300 && Math.hypot(x - lastTap.x, y - lastTap.y) < 30
  const hasChanged = tap.page !== lastTap.page || tap.layer !== lastTap.layer
  if (isDouble && hasChanged && event.cancelable) event.preventDefault()
  lastTap = tap
}
