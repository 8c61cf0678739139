/*
 * Centres the place on the screen, then focuses it or the first match inside it.
 */
import type { bringIntoSight as bring } from './bringIntoSight';

const STOPS = 'input, textarea, [tabindex="0"]';

export const bringIntoSight: typeof bring = (place) => {
  const element = place as unknown as HTMLElement;
  element.scrollIntoView({ block: 'center' });
  const stop = element.matches(STOPS) ? element : element.querySelector<HTMLElement>(STOPS);
  // A plain `focus` could scroll again and lose the centring.
  stop?.focus({ preventScroll: true });
};
