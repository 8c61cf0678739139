/** Empty: a phone app doesn't come from a web site, so its server addresses must be set when it is built. */
export const pageOrigin = () => '';
