import { readText } from '../../api/core/fields';

/** Returns the URL of a shop's picture, or undefined if the value isn't a URL. */
export const shopAvatarUri = (avatar: unknown): string | undefined =>
  /^https?:\/\//i.test(readText(avatar)) ? readText(avatar) : undefined;
