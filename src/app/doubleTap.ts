import { topPage } from '@/core/navigation/stack'

let lastTap = { page: topPage(), x: 0, y: 0, at: -Infinity }

/** Drops the second half of a double tap if the first one has changed the page. It would hit what lies there now. */
export function dropSecondTap(event: TouchEvent) {
  const { clientX: x, clientY: y } = event.changedTouches[0]
  const tap = { page: topPage(), x, y, at: event.timeStamp }
  const isDouble = tap.at - lastTap.at < 300 && Math.hypot(x - lastTap.x, y - lastTap.y) < 30
  if (isDouble && tap.page !== lastTap.page && event.cancelable) event.preventDefault()
  lastTap = tap
}
