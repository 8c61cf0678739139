import type { Platform } from '../core/Platform';
import { deactivation } from './endpoints/deactivation';
import { preferences } from './endpoints/preferences';
import { referrer } from './endpoints/referrer';

/** How people want the app, who brought them, and leaving for good. */
export function endpoints(platform: Platform): void {
  deactivation(platform);
  preferences(platform);
  referrer(platform);
}
