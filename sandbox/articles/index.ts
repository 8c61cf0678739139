import type { Platform } from '../core/Platform';
import { agreements } from './endpoints/agreements';
import { help } from './endpoints/help';

/** What people read: agreements, rules, questions and their answers. */
export function endpoints(platform: Platform): void {
  agreements(platform);
  help(platform);
}
