/** A phone has all its code from the start. */
export const loadSharedCode = async (): Promise<void> => {};
export const loadSharedCodeWhenNeeded = () => {};
