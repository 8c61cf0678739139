/** The phone draws its alerts by itself. */
export const AlertHost = () => null;
