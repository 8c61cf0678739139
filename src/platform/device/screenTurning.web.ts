/** A browser's window turns and changes its size as its user likes. */
export const letScreenTurn = () => () => {};
