import type { Platform } from '../core/Platform';
import { recordings } from './endpoints/recordings';
import { videos } from './endpoints/videos';

export { demonstration } from './demonstration';

/** Short videos, and the clips that they play. */
export function endpoints(platform: Platform): void {
  recordings(platform);
  videos(platform);
}
