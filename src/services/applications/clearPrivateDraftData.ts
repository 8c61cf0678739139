/** Does nothing on phones: they encrypt the drafts, and each user sees only their own. */
export const clearPrivateDraftData = async (): Promise<void> => {};
