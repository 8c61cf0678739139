import { AccessibilityInfo, type HostInstance, type ScrollViewInstance } from 'react-native';

import { focusInput } from './focusInput';

/** A text field, or the view that contains it. */
export type FocusTarget = Pick<HostInstance, 'focus'>;

/** The space above a field, which usually contains its label. */
const LABEL_HEIGHT = 96;

/** Scrolls the page to a field and focuses it, also for screen readers. A text field opens the keyboard. */
export function scrollToAndFocus(target: FocusTarget): void {
  const field = target as HostInstance;
  focusInput(field);
  AccessibilityInfo.sendAccessibilityEvent(field, 'focus');
  let inner = field;
  for (let outer = field.parentElement; outer; outer = outer.parentElement) {
    if ('scrollTo' in outer) {
      const scrollView = outer as unknown as ScrollViewInstance;
      return field.measureLayout(inner, (_x, y) => scrollView.scrollTo({ y: Math.max(0, y - LABEL_HEIGHT) }));
    }
    inner = outer as HostInstance;
  }
}
