/** Replaces the drawing of each icon in unit tests. */
export default [];
