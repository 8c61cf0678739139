/** A phone's app is never loaded anew under people's hands. */
export const askBeforeUnload = (): (() => void) => () => {};

export const whileStaying = <T>(open: () => T): T => open();

export const useAskBeforeUnload = (_losesSomething: boolean): void => {};
