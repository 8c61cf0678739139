/** Shown for users who have no name. */
export const DEFAULT_USER_NAME = '用户';

/**
 * Returns the first usable name. If the chat service doesn't know a name, it sends the user's id instead, which is
 * skipped.
 */
export const pickDisplayName = (userId: string | undefined, ...names: (string | undefined)[]): string =>
  names.find((name) => name?.trim() && name !== userId) ?? DEFAULT_USER_NAME;
