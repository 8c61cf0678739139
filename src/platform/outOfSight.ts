/** Where a phone lays out and draws what nobody is to see. */
export const outOfSight = { left: -4000 };
