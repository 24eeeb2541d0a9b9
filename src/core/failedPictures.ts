import { whenReconnected } from './network'

/**
 * Reloads failed pictures when the network is back, after a few seconds, and when they are scrolled into view
 * again.
 */
export const retryPictures = () =>
  // capturing, since error events do not bubble
  document.addEventListener(
    'error',
    ({ target }) => target instanceof HTMLImageElement && retryLater(target),
    { capture: true },
  )

const RETRY_DELAY = 3000
const wasRetried = new WeakSet<HTMLImageElement>()

function retryLater(image: HTMLImageElement) {
  // hide the browser's icon for broken pictures
  if (!image.alt) image.style.visibility = 'hidden'
  image.addEventListener('load', () => (image.style.visibility = ''), { once: true })

  let wasOutOfView = false
  const observer = new IntersectionObserver(([{ isIntersecting }]) => {
    if (isIntersecting && wasOutOfView) retry()
    wasOutOfView ||= !isIntersecting
  })
  const cancel = whenReconnected(retry)
  // only once, in case the network was back before the error event
  const timer = wasRetried.has(image) ? undefined : setTimeout(retry, RETRY_DELAY)
  wasRetried.add(image)

  function retry() {
    observer.disconnect()
    cancel()
    clearTimeout(timer)
    const { isConnected, naturalWidth, src } = image
    if (isConnected && !naturalWidth) image.src = src
  }
  observer.observe(image)
}
