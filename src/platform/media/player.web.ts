/*
 * Plays sounds in browsers through the element from `getAudioElement`. Each `play` first aborts
 * the listeners of the previous call, so a replaced or stopped sound reports nothing more.
 */
import { getAudioElement } from './audioElement.web';
import type { PlaybackListener } from './player';

let listening: AbortController | undefined;

export async function play(source: string | number, onChange: PlaybackListener): Promise<void> {
  listening?.abort();
  // Each call keeps its own signal, so a late rejection can tell that its sound was replaced.
  const { signal } = (listening = new AbortController());
  const audio = getAudioElement();
  audio.addEventListener('playing', () => onChange('begun'), { signal });
  audio.addEventListener('ended', () => onChange('over'), { signal });
  audio.addEventListener('error', () => onChange('failed'), { signal });
  audio.src = String(source);
  // `play` rejects if the browser blocks sound because the user hasn't touched the page yet.
  await audio.play().catch(() => !signal.aborted && onChange('failed'));
}

export function stopPlaying(): void {
  listening?.abort();
  getAudioElement().pause();
}
