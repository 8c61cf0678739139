import type { SessionUser } from './session';

/**
 * Compares the uuids if both are known, because phone numbers can change. Not every way of signing in returns a uuid.
 */
export const isSameUser = (one: SessionUser, other: SessionUser) =>
  one.uuid && other.uuid ? one.uuid === other.uuid : one.phone === other.phone;
