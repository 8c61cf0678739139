import { soundElement } from './firstTap.web';

let playing: object | undefined;

export async function play(source: string | number, onEnd: () => void): Promise<void> {
  const run = {};
  playing = run;
  const audio = soundElement();
  audio.addEventListener('ended', () => playing === run && onEnd(), { once: true });
  audio.src = String(source);
  try {
    await audio.play();
  } catch (error) {
    // Whoever stopped it knows; a page that nobody has touched yet may not make a sound.
    if (playing === run) throw error;
  }
}

export function pause(): void {
  playing = undefined;
  soundElement().pause();
}
