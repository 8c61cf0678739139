/** Far outside the window a browser would never load its pictures. */
export const outOfSight = { left: 0, opacity: 0 };
