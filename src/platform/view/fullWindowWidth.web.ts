/** In browsers, public/index.html limits the app to the width of a phone. */
export const usesFullWindowWidth = false;
