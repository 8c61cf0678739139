/** A phone app is not served from anywhere: its hosts must be set when it is built. */
export const pageOrigin = () => '';
