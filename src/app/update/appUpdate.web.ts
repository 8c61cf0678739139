/** A web page is as new as its last reload. */
export const checkAndPromptAppUpdateOnce = async (): Promise<void> => {};
