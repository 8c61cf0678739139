import type { ScrollViewInstance } from 'react-native';

/** The mouse may move this far during a normal click. */
const MIN_DRAG_PX = 6;

/**
 * Lets the user drag a row of pages sideways with the mouse, without clicking what is under it. The row always stops at
 * a whole page. The returned function removes all listeners.
 */
export function dragToScroll(view: ScrollViewInstance | null, getVisiblePage: () => number): () => void {
  const row = view?.getScrollableNode() as HTMLElement | undefined;
  if (!row) return () => {};
  let dragStart: { x: number; left: number; page: number } | undefined;
  let dragged = false;

  const start = ({ pointerType, button, clientX }: PointerEvent) => {
    if (pointerType !== 'mouse' || button !== 0) return;
    dragged = false;
    dragStart = { x: clientX, left: row.scrollLeft, page: getVisiblePage() };
  };
  const move = ({ clientX }: PointerEvent) => {
    if (!dragStart) return;
    dragged ||= Math.abs(clientX - dragStart.x) > MIN_DRAG_PX;
    if (!dragged) return;
    // Turn scroll snapping off while the user drags: it would pull the row back to a whole page.
    row.style.scrollSnapType = 'none';
    row.scrollLeft = dragStart.left + dragStart.x - clientX;
  };
  const scrollToPage = (page: number) => {
    const pages = [...(row.firstElementChild?.children ?? [])] as HTMLElement[];
    const { offsetLeft = 0 } = pages[Math.max(0, Math.min(page, pages.length - 1))] ?? {};
    const left = Math.min(offsetLeft, row.scrollWidth - row.clientWidth);
    // Use `scroll`, not `scrollTo`: React Native for browsers replaces `scrollTo` with a function that expects other
    // parameters.
    if (Math.abs(left - row.scrollLeft) > 1) row.scroll({ left, behavior: 'smooth' });
  };
  const end = ({ clientX }: PointerEvent) => {
    if (dragStart && dragged) {
      scrollToPage(dragStart.page + Math.sign(dragStart.x - clientX));
      row.addEventListener('scrollend', () => row.style.removeProperty('scroll-snap-type'), { once: true });
    }
    dragStart = undefined;
  };
  /**
   * Moves the row to a whole page. If a field gets the focus while the row is moving, the row may stop between two
   * pages, or return to where it started.
   */
  const snapToPage = () => {
    if (!dragStart && !row.style.scrollSnapType) scrollToPage(getVisiblePage());
  };
  const preventClick = (event: MouseEvent) => {
    if (!dragged) return;
    dragged = false;
    event.preventDefault();
    event.stopPropagation();
  };

  const stopping = new AbortController();
  const { signal } = stopping;
  row.addEventListener('pointerdown', start, { signal });
  window.addEventListener('pointermove', move, { signal });
  window.addEventListener('pointerup', end, { signal });
  // Wait a moment before moving the row: right after the event, browsers still hold the row where a focused field has
  // stopped it.
  row.addEventListener('scrollend', () => setTimeout(snapToPage), { signal });
  row.addEventListener('click', preventClick, { signal, capture: true });
  return () => stopping.abort();
}
