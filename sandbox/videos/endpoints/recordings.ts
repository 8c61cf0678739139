import { existsSync, readFileSync } from 'node:fs';

import type { Platform } from '../../core/Platform';
import { notFound } from '../../core/replies';
import { storedFile } from '../../core/storedFile';
import { drawVoice } from '../../pictures/sound';

const FOLDER = 'sandbox/videos';

/** Something to play: the clips that were filmed for the platform, and voices of any length. */
export function recordings(platform: Platform): void {
  platform.route('GET /videos/:name.mp4', (call) => {
    const file = `${FOLDER}/${call.params.name!.replace(/\W/g, '')}.mp4`;
    return existsSync(file) ? storedFile(readFileSync(file), call) : notFound('没有这段视频');
  });

  platform.route('GET /voices/:seconds.wav', (call) =>
    storedFile(drawVoice(Math.min(600, Number(call.params.seconds) || 1)), call, 'audio/wav'),
  );
}
