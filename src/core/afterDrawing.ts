/** Waits until the browser has drawn what the page holds now. */
export const afterDrawing = () =>
  new Promise<void>(resolve => requestAnimationFrame(() => setTimeout(resolve)))
