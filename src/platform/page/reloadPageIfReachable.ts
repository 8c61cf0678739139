/** Does nothing: a phone app has all of its code from the start, so reloading would bring nothing new. */
export const reloadPageIfReachable = async (_isStillWanted: () => boolean): Promise<void> => {};
