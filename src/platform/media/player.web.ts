import { soundElement } from './firstTap.web';
import type { Hear } from './player';

let listening: AbortController | undefined;

export async function play(source: string | number, onChange: Hear): Promise<void> {
  listening?.abort();
  const { signal } = (listening = new AbortController());
  const audio = soundElement();
  audio.addEventListener('playing', () => onChange('begun'), { signal });
  audio.addEventListener('ended', () => onChange('over'), { signal });
  audio.addEventListener('error', () => onChange('failed'), { signal });
  audio.src = String(source);
  // A page that nobody has touched yet may not make a sound.
  await audio.play().catch(() => !signal.aborted && onChange('failed'));
}

export function pause(): void {
  listening?.abort();
  soundElement().pause();
}
