import type { LocalServer } from '../core/LocalServer';
import { addContactChangeEndpoints } from './endpoints/contactChanges';
import { addLinkedAccountEndpoints } from './endpoints/linkedAccounts';
import { addPasswordEndpoints } from './endpoints/passwords';

/** Adds the endpoints of the account security page: passwords, phone number, e-mail address and linked accounts. */
export function addEndpoints(server: LocalServer): void {
  addContactChangeEndpoints(server);
  addLinkedAccountEndpoints(server);
  addPasswordEndpoints(server);
}
