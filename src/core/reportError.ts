let sendToMonitor: (text: string) => void = () => {}
/**
 * Sets the function that sends errors to the monitor. Unset in the stand-in back end, which shares this code.
 */
export const whenErrorIsReported = (run: typeof sendToMonitor) => (sendToMonitor = run)

/** Reports an unexpected error to the monitor and the console. */
export function reportError(failure: unknown) {
  sendToMonitor(String(failure))
  console.error(failure)
}
