import { readText } from '../../api/core/fields';

/** A shop's picture; nothing for what is no web address. */
export const shopAvatarUri = (avatar: unknown): string | undefined =>
  /^https?:\/\//i.test(readText(avatar)) ? readText(avatar) : undefined;
