/**
 * Tells web code that animations have no native driver.
 */
export const hasNativeDriver = false;
