/**
 * Asks whether the customer wants the messages of these templates. Only mini programs can ask, so here none is
 * refused; callers go on unless all are.
 */
export const requestSubscribeMessage = async (
  templateIds: string[],
): Promise<Record<string, 'accept' | 'reject'>> => Object.fromEntries(templateIds.map(id => [id, 'accept']))
