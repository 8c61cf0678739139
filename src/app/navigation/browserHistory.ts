/** Phones don't need this: it connects the app to the browser's history (see browserHistory.web.ts). */
export const browserHistory = undefined;
