/** Phones go back by the screens that are open, however they came to be. */
export const useIsInHistory = () => true;
