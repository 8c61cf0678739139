import { isSeen, PAGE } from './lostFocus.web';

/** How far these keys scroll what is so high. */
const WAYS: Partial<Record<string, (view: Element) => number>> = {
  PageDown: ({ clientHeight }) => 0.875 * clientHeight,
  PageUp: ({ clientHeight }) => -0.875 * clientHeight,
  ' ': ({ clientHeight }) => 0.875 * clientHeight,
  ArrowDown: () => 40,
  ArrowUp: () => -40,
  End: ({ scrollHeight }) => scrollHeight,
  Home: ({ scrollHeight }) => -scrollHeight,
};

/**
 * A browser scrolls what is around the focus. A page's title, its tabs and the buttons at its edges stand beside what
 * scrolls: from there these keys scroll it, too. Controls keep those that they answer themselves.
 */
export function scrollBeside(event: KeyboardEvent): void {
  const from = event.target as HTMLElement;
  const way = WAYS[event.key];
  const isTaken = from.tabIndex === 0 && !event.key.startsWith('Page');
  if (!way || isTaken || event.defaultPrevented || event.shiftKey || event.ctrlKey || event.altKey || event.metaKey)
    return;
  const views = [...(from.closest(PAGE)?.querySelectorAll<HTMLElement>('*') ?? [])].filter(
    (each) => each.scrollHeight > each.clientHeight && /auto|scroll/.test(getComputedStyle(each).overflowY),
  );
  const view = views.find((each) => isSeen(each) && !each.closest('[inert]'));
  if (!view || views.some((each) => each.contains(from))) return;
  event.preventDefault();
  view.scrollBy({ top: way(view) });
}
