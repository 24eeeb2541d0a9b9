let tellMonitor: (text: string) => void = () => {}
/** Set by the app. The stand-in back end uses the same code without a monitor. */
export const whenErrorIsReported = (run: typeof tellMonitor) => (tellMonitor = run)

/** Reports an unexpected error to the monitor and the console. */
export function reportError(failure: unknown) {
  tellMonitor(String(failure))
  console.error(failure)
}
