/** The newest version, if the wanted one does not exist. */
export const chooseVersion = (versions: readonly string[], wanted: string) =>
  versions.includes(wanted) ? wanted : String(Math.max(...versions.map(Number)))
