import { ref } from 'vue'

/** Resolves when the browser has rendered the current state. */
export const afterDrawing = () =>
  new Promise<void>(resolve => requestAnimationFrame(() => setTimeout(resolve)))

/** False in the first frame. Use it to render less important parts later. */
export function useDrawn() {
  const drawn = ref(false)
  void afterDrawing().then(() => (drawn.value = true))
  return drawn
}
