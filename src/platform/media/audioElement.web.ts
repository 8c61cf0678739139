/** A WAV file with a hundredth of a second of silence. */
const SILENCE =
  'data:audio/wav;base64,UklGRnQAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YVAAAACAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgA==';

let element: HTMLAudioElement | undefined;

/**
 * Returns the audio element that plays all sounds. There is only one, because browsers unlock sound for each element
 * separately.
 */
export const getAudioElement = () => (element ??= new Audio());

/**
 * Plays silence at the user's first tap. After that, browsers let this audio element play without a tap, for example
 * when a new message arrives.
 */
export function unlockAudioOnFirstTap(): void {
  const playSilence = () => {
    const audio = getAudioElement();
    audio.src = SILENCE;
    // Ignore the error: browsers reject this only if another sound replaces the silence at once.
    audio.play().catch(() => {});
  };
  addEventListener('click', playSilence, { once: true, capture: true });
}
