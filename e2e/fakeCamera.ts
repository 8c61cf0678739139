import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import config, { BROWSER } from '../playwright.config';
import { drawQrCode } from '../sandbox/pictures/qrCode';

/** Returns browser settings with a fake camera that films a QR code of this text. */
export function createFakeCameraOptions(text: string) {
  const { launchOptions, permissions } = config.use!;
  return {
    permissions: [...permissions!, 'camera'],
    launchOptions: {
      ...launchOptions,
      executablePath: BROWSER,
      args: [
        ...launchOptions!.args!,
        '--use-fake-device-for-media-stream',
        `--use-file-for-fake-video-capture=${createVideoFile(text)}`,
      ],
    },
  };
}

/** Writes a video with a single frame, which the fake camera repeats. */
function createVideoFile(text: string): string {
  const { width, height, pixels } = drawQrCode(text, 640, 480);
  const colours = Buffer.alloc((width * height) / 2, 128);
  const video = Buffer.concat([
    Buffer.from(`YUV4MPEG2 W${width} H${height} F20:1 Ip A1:1 C420\nFRAME\n`),
    pixels,
    colours,
  ]);
  const file = join(mkdtempSync(join(tmpdir(), 'lumora-camera-')), 'code.y4m');
  writeFileSync(file, video);
  return file;
}
