/*
 * Reads the profile and account of the signed-in person, and updates the profile.
 */
import { signedIn, type Platform } from '../core/Platform';
import { ok } from '../core/replies';

export function profile(platform: Platform): void {
  platform.on(
    'GET /user/profile',
    signedIn(({ person }) => ok(person.profile)),
  );

  platform.on(
    'GET /user/consumer-account',
    signedIn(({ person }) => ok(person.account)),
  );

  // Merges into the existing object: fields that are not sent keep their values.
  platform.on(
    'PUT /user/profile',
    signedIn(({ person, body }) => ok(Object.assign(person.profile, body))),
  );
}
