import type { Platform } from '../core/Platform';
import { configuration } from './endpoints/configuration';
import { customerService } from './endpoints/talk';

/** The customer service, and where else to reach the platform. */
export function endpoints(platform: Platform): void {
  configuration(platform);
  customerService(platform);
}
