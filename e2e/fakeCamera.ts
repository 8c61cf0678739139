import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import config, { BROWSER } from '../playwright.config';
import { drawQrCode } from '../sandbox/pictures/qrCode';

/** Settings for a browser whose camera looks at the code of `text`. */
export function cameraLookingAt(text: string) {
  const { launchOptions, permissions } = config.use!;
  return {
    permissions: [...permissions!, 'camera'],
    launchOptions: {
      ...launchOptions,
      executablePath: BROWSER,
      args: [
        ...launchOptions!.args!,
        '--use-fake-device-for-media-stream',
        `--use-file-for-fake-video-capture=${filmOf(text)}`,
      ],
    },
  };
}

/** A film of one picture, which the browser plays again and again. */
function filmOf(text: string): string {
  const { width, height, points } = drawQrCode(text, 640, 480);
  const grey = Buffer.alloc((width * height) / 2, 128);
  const film = Buffer.concat([Buffer.from(`YUV4MPEG2 W${width} H${height} F20:1 Ip A1:1 C420\nFRAME\n`), points, grey]);
  const file = join(mkdtempSync(join(tmpdir(), 'lumora-camera-')), 'code.y4m');
  writeFileSync(file, film);
  return file;
}
