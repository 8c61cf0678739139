/** Whoever has given themselves no name. */
export const NAMELESS = '用户';

/** What somebody is called: the first of these words. Chat has their id in the place of a name that it doesn't know. */
export const personName = (userId: string | undefined, ...names: (string | undefined)[]): string =>
  names.find((name) => name?.trim() && name !== userId) ?? NAMELESS;
