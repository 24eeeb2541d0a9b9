/** The names of the services, such as "妆发、服装". Goods are left out, since they have separate rows. */
export const serviceText = (services: { isEntity?: boolean; name?: string }[]) =>
  services
    .filter(({ isEntity, name }) => !isEntity && name)
    .map(({ name }) => name)
    .join('、')
