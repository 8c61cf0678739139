/** A phone moves and fades things by itself, however busy the app is. */
export const hasNativeDriver = true;
