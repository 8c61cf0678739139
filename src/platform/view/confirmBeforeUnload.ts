/** Does nothing: a phone app can't be reloaded by accident. */
export const confirmBeforeUnload = (): (() => void) => () => {};

export const withoutUnloadPrompt = <T>(open: () => T): T => open();

export const useConfirmBeforeUnload = (_hasUnsavedChanges: boolean): void => {};
