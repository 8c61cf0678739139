/** Undefined on phones: only browsers need to connect the app to their history (see browserHistory.web.ts). */
export const browserHistory = undefined;
