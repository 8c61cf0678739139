/*
 * Returns the delivery addresses of the signed-in person, or an empty list if none are stored.
 */
import { signedIn, type Platform } from '../core/Platform';
import { ok } from '../core/replies';

/** Where people have things delivered. */
export function addresses(platform: Platform): void {
  platform.on(
    'GET /user/addresses',
    signedIn(({ person }) => ok(person.addresses ?? [])),
  );
}
