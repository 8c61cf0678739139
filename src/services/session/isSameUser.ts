import type { SessionUser } from './session';

/** People may change their number, but not every way of signing in tells who they are besides. */
export const isSameUser = (one: SessionUser, other: SessionUser) =>
  one.uuid && other.uuid ? one.uuid === other.uuid : one.phone === other.phone;
