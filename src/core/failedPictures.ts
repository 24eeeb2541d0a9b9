import { whenReconnected } from './network'

/** Asks for each picture that has failed again when the network is back, or when the customer comes back to it. */
export const retryPictures = () =>
  // the event does not bubble
  document.addEventListener(
    'error',
    ({ target }) => target instanceof HTMLImageElement && retryLater(target),
    { capture: true },
  )

const SOON = 3000
const hadSecondTry = new WeakSet<HTMLImageElement>()

function retryLater(image: HTMLImageElement) {
  // the browser would draw its sign for a broken picture
  if (!image.alt) image.style.visibility = 'hidden'
  image.addEventListener('load', () => (image.style.visibility = ''), { once: true })

  let wasAway = false
  const sight = new IntersectionObserver(([{ isIntersecting }]) => {
    if (isIntersecting && wasAway) retry()
    wasAway ||= !isIntersecting
  })
  const cancel = whenReconnected(retry)
  // the network may have been back before the failure was noticed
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
