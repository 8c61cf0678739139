/** Always true on phones, which go back without a browser history. */
export const useIsStackInHistory = () => true;
