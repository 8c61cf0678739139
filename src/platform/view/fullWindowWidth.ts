/** On phones, the app uses the whole screen, however wide it is. */
export const usesFullWindowWidth = true;
