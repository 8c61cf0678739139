/** Does nothing: in browsers, other fingers on the screen don't delay a click. */
export const endPressOnFirstTouchEnd = (): void => {};
