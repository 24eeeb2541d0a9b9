/** What was chosen beside the product: "妆发、服装". Retail articles have lines of their own. */
export const serviceText = (services: { isEntity?: boolean; name?: string }[]) =>
  services
    .filter(({ isEntity, name }) => !isEntity && name)
    .map(({ name }) => name)
    .join('、')
