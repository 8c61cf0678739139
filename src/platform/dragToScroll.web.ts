import type { ScrollView } from 'react-native';

/** Further than a hand trembles during a click. */
const DRAG = 6;

/** Lets a mouse pull a row sideways as a finger does; what lies under it is not pressed then. Returns how to stop. */
export function dragToScroll(view: ScrollView | null): () => void {
  const row = view?.getScrollableNode() as HTMLElement | undefined;
  if (!row) return () => {};
  let from: { x: number; left: number } | undefined;
  let dragged = false;

  const start = ({ pointerType, button, clientX }: PointerEvent) => {
    if (pointerType !== 'mouse' || button !== 0) return;
    dragged = false;
    from = { x: clientX, left: row.scrollLeft };
  };
  const move = ({ clientX }: PointerEvent) => {
    if (!from) return;
    dragged ||= Math.abs(clientX - from.x) > DRAG;
    if (!dragged) return;
    // Snapping to pages would pull against the hand.
    row.style.scrollSnapType = 'none';
    row.scrollLeft = from.left + from.x - clientX;
  };
  const end = ({ clientX }: PointerEvent) => {
    if (from && dragged) {
      const { left } = from;
      const pages = [...(row.firstElementChild?.children ?? [])] as HTMLElement[];
      const onward = clientX < from.x;
      const next = onward
        ? pages.find(({ offsetLeft }) => offsetLeft > left + 1)
        : pages.findLast(({ offsetLeft }) => offsetLeft < left - 1);
      row.scrollTo({ left: next?.offsetLeft ?? left, behavior: 'smooth' });
      row.addEventListener('scrollend', () => row.style.removeProperty('scroll-snap-type'), { once: true });
    }
    from = undefined;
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
  row.addEventListener('click', keepFromPressing, { signal, capture: true });
  return () => stopping.abort();
}
