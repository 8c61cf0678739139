/** Phones keep applications enciphered, each for its person. */
export const forgetPapers = async (): Promise<void> => {};
