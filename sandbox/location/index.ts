import type { Platform } from '../core/Platform';
import { cityCatalogue } from './endpoints/cities';
import { map } from './endpoints/map';

/** Cities and their districts, and the map. */
export function endpoints(platform: Platform): void {
  cityCatalogue(platform);
  map(platform);
}
