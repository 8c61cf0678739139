import { getAudioElement } from './audioElement.web';
import type { PlaybackListener } from './player';

let listening: AbortController | undefined;

export async function play(source: string | number, onChange: PlaybackListener): Promise<void> {
  listening?.abort();
  const { signal } = (listening = new AbortController());
  const audio = getAudioElement();
  audio.addEventListener('playing', () => onChange('begun'), { signal });
  audio.addEventListener('ended', () => onChange('over'), { signal });
  audio.addEventListener('error', () => onChange('failed'), { signal });
  audio.src = String(source);
  // Browsers block sound until the user has touched the page.
  await audio.play().catch(() => !signal.aborted && onChange('failed'));
}

export function pause(): void {
  listening?.abort();
  getAudioElement().pause();
}
