import { watch } from 'vue'
import { topPage } from './navigation/stack'
import { whenReconnected } from './network'

/**
 * Reloads failed pictures while they are in view, later each time, and at once when the network is back, or when they
 * are scrolled into view or their page is shown again.
 */
export const retryPictures = () =>
  // capturing, since error events do not bubble
  document.addEventListener(
    'error',
    ({ target }) => target instanceof HTMLImageElement && retryLater(target),
    { capture: true },
  )

/** The pause before the first try, in ms. Phones report the network a moment before it works. */
const FIRST_PAUSE = 1000
/** The next pause of a picture that has failed several times. */
const pauses = new WeakMap<HTMLImageElement, number>()

function retryLater(image: HTMLImageElement) {
  // hide the browser's icon for broken pictures
  if (!image.alt) image.style.visibility = 'hidden'
  image.addEventListener('load', () => (image.style.visibility = ''), { once: true })

  const pause = pauses.get(image) ?? FIRST_PAUSE
  let timer: ReturnType<typeof setTimeout> | undefined
  let wasOutOfView = false
  const observer = new IntersectionObserver(([{ isIntersecting }]) => {
    clearTimeout(timer)
    if (!isIntersecting) wasOutOfView = true
    else if (wasOutOfView) retry()
    else timer = setTimeout(retry, pause, 3 * pause)
  })
  const cancel = whenReconnected(retry)
  // on a covered page, the observer still reports them as in view
  const stopWatching = watch(topPage, () => !image.closest('[inert]') && retry(), { flush: 'post' })

  function retry(nextPause = FIRST_PAUSE) {
    pauses.set(image, nextPause)
    observer.disconnect()
    cancel()
    stopWatching()
    clearTimeout(timer)
    const { isConnected, naturalWidth, src } = image
    if (isConnected && !naturalWidth) image.src = src
  }
  observer.observe(image)
}
