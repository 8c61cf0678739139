/** A phone's app has the whole screen, however wide that is. */
export const hasWholeWindow = true;
