import { writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';

import { drawSubject, type Subject } from '../pictures/draw';

/**
 * Films the clips that lie beside this file, with the browser as camera: a dish in slow motion, and a quiet chord.
 * Run it with `npx tsx sandbox/videos/record.ts` when another clip is wanted.
 */
const CLIPS: [name: string, subject: Subject, note: number][] = [
  ['noodles', 'noodles', 220],
  ['fish', 'fish', 247],
  ['coffee', 'coffee', 262],
  ['hotpot', 'hotpot', 196],
  ['flowers', 'flowers', 294],
  ['cake', 'cake', 330],
];

const browser = await chromium.launch({ executablePath: process.env.BROWSER_PATH ?? '/usr/bin/chromium' });
const page = await browser.newPage();
for (const [name, subject, note] of CLIPS) {
  const film = await page.evaluate(record, { drawing: drawSubject(subject, 'film')!, note });
  writeFileSync(new URL(`${name}.mp4`, import.meta.url), Buffer.from(film, 'base64'));
}
await browser.close();

/** Runs in the browser. */
async function record({ drawing, note }: { drawing: string; note: number }): Promise<string> {
  const [width, height, seconds] = [360, 640, 4];
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const pen = canvas.getContext('2d')!;
  const picture = new Image();
  picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(drawing)}`;
  await picture.decode();

  const audio = new AudioContext();
  const sound = audio.createMediaStreamDestination();
  const volume = new GainNode(audio, { gain: 0.05 });
  volume.connect(sound);
  for (const step of [1, 1.25, 1.5]) {
    const voice = new OscillatorNode(audio, { frequency: note * step });
    voice.connect(volume);
    voice.start();
  }

  const stream = new MediaStream([...canvas.captureStream(24).getTracks(), ...sound.stream.getTracks()]);
  const recorder = new MediaRecorder(stream, {
    mimeType: 'video/mp4;codecs=avc1.42E01E,opus',
    videoBitsPerSecond: 240_000,
    audioBitsPerSecond: 24_000,
  });
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  const stopped = new Promise((resolve) => (recorder.onstop = resolve));
  recorder.start();

  const begun = performance.now();
  for (let time = 0; time < seconds; time = (performance.now() - begun) / 1000) {
    const size = (1.75 + 0.25 * Math.sin((time / seconds) * Math.PI)) * width;
    pen.save();
    pen.translate(width / 2, height / 2);
    pen.rotate(0.06 * Math.sin((time / seconds) * 2 * Math.PI));
    pen.drawImage(picture, -size / 2, -size / 2, size, size);
    pen.restore();
    await new Promise(requestAnimationFrame);
  }
  recorder.stop();
  await stopped;
  const bytes = new Uint8Array(await new Blob(parts).arrayBuffer());
  let text = '';
  for (const byte of bytes) text += String.fromCharCode(byte);
  return btoa(text);
}
