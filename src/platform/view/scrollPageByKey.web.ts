import { isVisible, PAGE_SELECTOR } from './lostFocus.web';

/** How many pixels each key scrolls the given view. */
const SCROLL_DISTANCES: Partial<Record<string, (view: Element) => number>> = {
  PageDown: ({ clientHeight }) => 0.875 * clientHeight,
  PageUp: ({ clientHeight }) => -0.875 * clientHeight,
  ' ': ({ clientHeight }) => 0.875 * clientHeight,
  ArrowDown: () => 40,
  ArrowUp: () => -40,
  End: ({ scrollHeight }) => scrollHeight,
  Home: ({ scrollHeight }) => -scrollHeight,
};

/**
 * Scrolls the page by keyboard while the focus is on its title, its tabs or a fixed button. Browsers only scroll the
 * view that contains the focus. A control keeps the keys that it uses itself.
 */
export function scrollPageByKey(event: KeyboardEvent): void {
  const from = event.target as HTMLElement;
  const getDistance = SCROLL_DISTANCES[event.key];
  const isHandledByControl = from.tabIndex === 0 && !event.key.startsWith('Page');
  if (
    !getDistance ||
    isHandledByControl ||
    event.defaultPrevented ||
    event.shiftKey ||
    event.ctrlKey ||
    event.altKey ||
    event.metaKey
  )
    return;
  const scrollViews = [...(from.closest(PAGE_SELECTOR)?.querySelectorAll<HTMLElement>('*') ?? [])].filter(
    (each) => each.scrollHeight > each.clientHeight && /auto|scroll/.test(getComputedStyle(each).overflowY),
  );
  const view = scrollViews.find((each) => isVisible(each) && !each.closest('[inert]'));
  if (!view || scrollViews.some((each) => each.contains(from))) return;
  event.preventDefault();
  view.scrollBy({ top: getDistance(view) });
}
