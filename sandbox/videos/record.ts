import { execFileSync } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { chromium } from '@playwright/test';

import { drawSubject, type Subject } from '../pictures/draw';

/**
 * Records the clips in this folder: a dish in slow motion, with a quiet chord.
 *
 * To record another clip, run `npx tsx sandbox/videos/record.ts`. Only this script needs ffmpeg.
 */
const CLIPS: [subject: Subject, note: number][] = [
  ['noodles', 220],
  ['fish', 247],
  ['coffee', 262],
  ['hotpot', 196],
  ['flowers', 294],
  ['cake', 330],
];

const [WIDTH, HEIGHT, SECONDS, RATE] = [720, 1280, 4, 24];

const browser = await chromium.launch({ executablePath: process.env.BROWSER_PATH ?? '/usr/bin/chromium' });
const page = await browser.newPage({ viewport: { width: WIDTH, height: HEIGHT } });
for (const [subject, note] of CLIPS) {
  await page.setContent(
    `<style>body { margin: 0; overflow: hidden } svg { position: absolute; inset: 0; margin: auto; width: 100%; height: 100% }</style>` +
      drawSubject(subject, 'film')!,
  );
  const frames: Buffer[] = [];
  for (let frame = 0; frame < SECONDS * RATE; frame += 1) {
    // The last frame looks like the first, because the app repeats the clip. The scale stays above 1, so that the
    // picture always fills the frame.
    const time = frame / (SECONDS * RATE);
    const scale = 1.9 + 0.25 * Math.sin(time * Math.PI);
    const turn = 0.06 * Math.sin(time * 2 * Math.PI);
    await page.evaluate(
      (move) => (document.querySelector('svg')!.style.transform = move),
      `rotate(${turn}rad) scale(${scale})`,
    );
    frames.push(await page.screenshot());
  }
  encode(Buffer.concat(frames), note, fileURLToPath(new URL(`${subject}.mp4`, import.meta.url)));
}
await browser.close();

function encode(frames: Buffer, note: number, file: string): void {
  const chord = [1, 1.25, 1.5].map((step) => `sin(2*PI*${note * step}*t)`).join('+');
  const picture = ['-f', 'image2pipe', '-framerate', String(RATE), '-i', '-'];
  const sound = ['-f', 'lavfi', '-i', `aevalsrc=0.05*sin(PI*t/${SECONDS})*(${chord}):d=${SECONDS}`];
  const film = [
    '-c:v',
    'libx264',
    '-preset',
    'veryslow',
    '-crf',
    '26',
    '-pix_fmt',
    'yuv420p',
    '-c:a',
    'aac',
    '-b:a',
    '32k',
  ];
  const args = ['-loglevel', 'error', '-y', ...picture, ...sound, ...film, '-movflags', '+faststart', file];
  execFileSync('ffmpeg', args, { input: frames });
}
