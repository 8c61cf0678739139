/** Does nothing: a phone app has all of its code from the start. */
export const loadCodeWhenIdle = (_load: () => void) => {};
