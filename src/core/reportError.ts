let tellMonitor: (text: string) => void = () => {}
/** The monitor is handed in: the stand-in runs records and prices, too, and has no browser. */
export const whenErrorIsReported = (run: typeof tellMonitor) => (tellMonitor = run)

/** An error of our own: the monitor and the console hear of it. */
export function reportError(failure: unknown) {
  tellMonitor(String(failure))
  console.error(failure)
}
