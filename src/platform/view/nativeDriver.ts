/** Phones can run animations natively, which stay smooth while JavaScript is busy. */
export const hasNativeDriver = true;
