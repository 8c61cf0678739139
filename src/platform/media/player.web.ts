let playing: HTMLAudioElement | undefined;

export async function play(source: string | number, onEnd: () => void): Promise<void> {
  pause();
  const audio = new Audio(String(source));
  playing = audio;
  audio.addEventListener('ended', onEnd);
  try {
    await audio.play();
  } catch (error) {
    // Whoever stopped it knows; a page that nobody has touched yet may not make a sound.
    if (playing === audio) throw error;
  }
}

export function pause(): void {
  const paused = playing;
  playing = undefined;
  paused?.pause();
}
