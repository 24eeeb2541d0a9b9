/** Settings and installed packages of the phone. Tests read and change them. */
export const phone = {
  /** Send the event "networkchange" after changing it. */
  network: 'wifi',
  permissions: {} as Record<string, string | undefined>,
  installed: [] as string[],
}
