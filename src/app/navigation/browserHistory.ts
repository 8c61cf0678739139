/** A phone has no address bar to keep in step. */
export const browserHistory = undefined;
