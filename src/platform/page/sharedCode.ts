/** A phone has all its code from the start. */
export const loadSharedCodeWhenNeeded = (_onceThere: () => void) => {};
