/** Browsers need no update: a reload always loads the newest version. */
export const checkAndPromptAppUpdateOnce = async (): Promise<void> => {};
