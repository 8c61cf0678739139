import type { LocalServer } from '../core/LocalServer';
import { addRecordingEndpoints } from './endpoints/recordings';
import { addVideoEndpoints } from './endpoints/videos';

export { addDemoData } from './demoData';

/** Adds the endpoints for short videos, and the media files that they play. */
export function addEndpoints(server: LocalServer): void {
  addRecordingEndpoints(server);
  addVideoEndpoints(server);
}
