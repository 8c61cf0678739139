/** Browsers tell a click by itself. */
export const answerFirstFinger = (): void => {};
