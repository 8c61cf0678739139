/** Does nothing: a browser window rotates and changes its size as the user likes. */
export const allowScreenRotation = () => () => {};
