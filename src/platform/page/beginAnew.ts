/** A phone has all its code from the start. */
export const beginAnew = async (_isWanted: () => boolean): Promise<void> => {};
