/**
 * Asks for permission to send these notifications. Only mini programs can ask, so this always accepts.
 * Not used by a page yet.
 */
export const requestSubscribeMessage = async (
  templateIds: string[],
): Promise<Record<string, 'accept' | 'reject'>> => Object.fromEntries(templateIds.map(id => [id, 'accept']))
