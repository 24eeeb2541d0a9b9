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

const SOON = 3000
const hadSecondTry = new WeakSet<HTMLImageElement>()

function retryLater(image: HTMLImageElement) {
  // hide the browser's icon for broken pictures
  if (!image.alt) image.style.visibility = 'hidden'
  image.addEventListener('load', () => (image.style.visibility = ''), { once: true })

  let wasAway = false
  const sight = new IntersectionObserver(([{ isIntersecting }]) => {
    if (isIntersecting && wasAway) retry()
    wasAway ||= !isIntersecting
  })
  const cancel = whenReconnected(retry)
  // once, in case the network was back before the error event
  const second = hadSecondTry.has(image) ? undefined : setTimeout(retry, SOON)
  hadSecondTry.add(image)

  function retry() {
    sight.disconnect()
    cancel()
    clearTimeout(second)
    const { isConnected, naturalWidth, src } = image
    if (isConnected && !naturalWidth) image.src = src
  }
  sight.observe(image)
}
