/** The page (public/index.html) keeps a phone's width. */
export const hasWholeWindow = false;
