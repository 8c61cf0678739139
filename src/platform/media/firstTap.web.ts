/** A hundredth of a second without a sound. */
const SILENCE =
  'data:audio/wav;base64,UklGRnQAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YVAAAACAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgICAgA==';

let element: HTMLAudioElement | undefined;

/** The one that everything is played with. */
export const soundElement = () => (element ??= new Audio());

/**
 * What a tap has begun may sound by itself from then on, as a new message does; another element would need a tap of its
 * own.
 */
export function beginSoundWithFirstTap(): void {
  const begin = () => {
    const audio = soundElement();
    audio.src = SILENCE;
    // It is refused only when something else plays at once.
    audio.play().catch(() => {});
  };
  addEventListener('click', begin, { once: true, capture: true });
}
