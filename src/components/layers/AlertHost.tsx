/** Phones show native alerts, so there is nothing to render. */
export const AlertHost = () => null;
