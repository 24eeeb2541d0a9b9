/** How the phone is set up, and which packages it has installed. Tests look and change things here. */
export const phone = {
  /** Whoever changes it sends the event "networkchange" as well. */
  network: 'wifi',
  permissions: {} as Record<string, string | undefined>,
  installed: [] as string[],
}
