/*
 * Centres the target in view, then focuses it or the first focusable element inside it.
 */
import type { scrollToAndFocus as onPhones } from './scrollToAndFocus';

const FOCUSABLE_SELECTOR = 'input, textarea, [tabindex="0"]';

export const scrollToAndFocus: typeof onPhones = (target) => {
  const element = target as unknown as HTMLElement;
  element.scrollIntoView({ block: 'center' });
  const focusable = element.matches(FOCUSABLE_SELECTOR)
    ? element
    : element.querySelector<HTMLElement>(FOCUSABLE_SELECTOR);
  // A plain focus could scroll again and undo the centring.
  focusable?.focus({ preventScroll: true });
};
