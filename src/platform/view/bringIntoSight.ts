import { AccessibilityInfo, type HostInstance, type ScrollViewInstance } from 'react-native';

import { beginTyping } from './beginTyping';

/** A field, or the place where one stands. */
export type Place = Pick<HostInstance, 'focus'>;

/** What stands above a field belongs to it. */
const ROOM_ABOVE = 96;

/** Scrolls the page to a field, and puts the cursor there where people type. */
export function bringIntoSight(place: Place): void {
  const field = place as HostInstance;
  beginTyping(field);
  AccessibilityInfo.sendAccessibilityEvent(field, 'focus');
  let inner = field;
  for (let outer = field.parentElement; outer; outer = outer.parentElement) {
    if ('scrollTo' in outer) {
      const page = outer as unknown as ScrollViewInstance;
      return field.measureLayout(inner, (_x, y) => page.scrollTo({ y: Math.max(0, y - ROOM_ABOVE) }));
    }
    inner = outer as HostInstance;
  }
}
