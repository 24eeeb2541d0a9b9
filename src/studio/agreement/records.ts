/** The wanted version where there is one, else the newest. */
export const chooseVersion = (versions: readonly string[], wanted: string) =>
  versions.includes(wanted) ? wanted : String(Math.max(...versions.map(Number)))
