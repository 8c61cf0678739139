import type { Platform } from '../core/Platform';
import { contactChanges } from './endpoints/contactChanges';
import { links } from './endpoints/links';
import { security } from './endpoints/security';

/** Signing in, seen from the settings: the password, the phone number, and the accounts of other apps. */
export function endpoints(platform: Platform): void {
  contactChanges(platform);
  links(platform);
  security(platform);
}
