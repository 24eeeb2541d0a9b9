/**
 * Asks for permission to send these notifications. Only mini programs can ask, so this always accepts.
 * @unused
 */
export const requestSubscribeMessage = async (
  templateIds: string[],
): Promise<Record<string, 'accept' | 'reject'>> => Object.fromEntries(templateIds.map(id => [id, 'accept']))
