import type { ScrollViewInstance } from 'react-native';

/** Further than a hand trembles during a click. */
const DRAG = 6;

/**
 * Lets a mouse pull a row of pages sideways as a finger does; what lies under it is not pressed then. However it was
 * moved, it rests on a page. Returns how to stop.
 */
export function dragToScroll(view: ScrollViewInstance | null, pageInSight: () => number): () => void {
  const row = view?.getScrollableNode() as HTMLElement | undefined;
  if (!row) return () => {};
  let from: { x: number; left: number; page: number } | undefined;
  let dragged = false;

  const start = ({ pointerType, button, clientX }: PointerEvent) => {
    if (pointerType !== 'mouse' || button !== 0) return;
    dragged = false;
    from = { x: clientX, left: row.scrollLeft, page: pageInSight() };
  };
  const move = ({ clientX }: PointerEvent) => {
    if (!from) return;
    dragged ||= Math.abs(clientX - from.x) > DRAG;
    if (!dragged) return;
    // Snapping to pages would pull against the hand.
    row.style.scrollSnapType = 'none';
    row.scrollLeft = from.left + from.x - clientX;
  };
  const goTo = (page: number) => {
    const pages = [...(row.firstElementChild?.children ?? [])] as HTMLElement[];
    const { offsetLeft = 0 } = pages[Math.max(0, Math.min(page, pages.length - 1))] ?? {};
    const left = Math.min(offsetLeft, row.scrollWidth - row.clientWidth);
    // By its own name it would be the toolkit's, which reads other fields.
    if (Math.abs(left - row.scrollLeft) > 1) row.scroll({ left, behavior: 'smooth' });
  };
  const end = ({ clientX }: PointerEvent) => {
    if (from && dragged) {
      goTo(from.page + Math.sign(from.x - clientX));
      row.addEventListener('scrollend', () => row.style.removeProperty('scroll-snap-type'), { once: true });
    }
    from = undefined;
  };
  /** A field that takes the cursor while the row moves can bring it to rest between two pages, or where it began. */
  const restOnPage = () => {
    if (!from && !row.style.scrollSnapType) goTo(pageInSight());
  };
  const keepFromPressing = (event: MouseEvent) => {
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
  // For the rest of this frame, browsers hold the row where the cursor has stopped it.
  row.addEventListener('scrollend', () => setTimeout(restOnPage), { signal });
  row.addEventListener('click', keepFromPressing, { signal, capture: true });
  return () => stopping.abort();
}
