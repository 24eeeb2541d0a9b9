import { ref } from 'vue'

/** Waits until the browser has drawn what the page holds now. */
export const afterDrawing = () =>
  new Promise<void>(resolve => requestAnimationFrame(() => setTimeout(resolve)))

/** False for the first frame: for what may wait until the rest has been drawn. */
export function useDrawn() {
  const drawn = ref(false)
  void afterDrawing().then(() => (drawn.value = true))
  return drawn
}
