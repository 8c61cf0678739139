/** A browser's back button belongs to its history. */
export const onBackButton = (_close: () => void) => () => {};

/** Only the user leaves a page. */
