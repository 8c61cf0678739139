import type { LocalServer } from '../core/LocalServer';
import { addDeactivationEndpoints } from './endpoints/deactivation';
import { addPreferenceEndpoints } from './endpoints/preferences';
import { addReferrerEndpoints } from './endpoints/referrer';

/** Adds the endpoints for settings: privacy, notifications, the user's inviter, and deleting the account. */
export function addEndpoints(server: LocalServer): void {
  addDeactivationEndpoints(server);
  addPreferenceEndpoints(server);
  addReferrerEndpoints(server);
}
