import type { SessionUser } from './session';

/** Phone numbers can change, so the uuid decides if both are known. Not every way of signing in returns it. */
export const isSameUser = (one: SessionUser, other: SessionUser) =>
  one.uuid && other.uuid ? one.uuid === other.uuid : one.phone === other.phone;
