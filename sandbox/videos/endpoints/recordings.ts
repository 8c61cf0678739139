/*
 * Serves recorded clips from disk and creates voice messages on request.
 */
import { existsSync, readFileSync } from 'node:fs';

import { fileReply } from '../../core/fileReply';
import type { LocalServer } from '../../core/LocalServer';
import { notFound } from '../../core/replies';
import { createVoiceRecording } from '../../pictures/voiceRecording';

const FOLDER = 'sandbox/videos';

/** Adds the media files: the recorded clips, and voice messages of any length. */
export function addRecordingEndpoints(server: LocalServer): void {
  server.addRoute('GET /videos/:name.mp4', (request) => {
    // Removing everything but letters, digits and underscores keeps slashes and dots out of the
    // path, so the name can't lead to another folder.
    const file = `${FOLDER}/${request.params.name!.replace(/\W/g, '')}.mp4`;
    return existsSync(file) ? fileReply(readFileSync(file), request) : notFound('没有这段视频');
  });

  // Lengths above 600 are cut to 600, while 0 or text becomes 1.
  server.addRoute('GET /voices/:seconds.wav', (request) =>
    fileReply(createVoiceRecording(Math.min(600, Number(request.params.seconds) || 1)), request, 'audio/wav'),
  );
}
