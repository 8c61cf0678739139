/** Phones say that a button is busy, and take no press then. */
export const Resting = () => null;
