/** Phones can run animations natively. Native animations stay smooth while JavaScript is busy. */
export const hasNativeDriver = true;
