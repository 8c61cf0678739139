/** The page notes whether people go by keyboard (public/index.html). */
export const byKeyboard = () => 'keyboard' in document.documentElement.dataset;

/** Around each screen and each layer, within which the focus stays. */
const PAGE = '[data-page], [aria-modal]';
const CONTROLS = 'a[href], button, input, textarea, [tabindex="0"]';

/** Where things stood that have been taken out of the page. */
const gaps = new WeakMap<Node, { parent: Node; previous: Node | null }>();

/** What has the focus, or had it before it went. */
let last: HTMLElement | undefined;

const isGone = (element: HTMLElement) => !element.isConnected || element.closest('[inert]') !== null;

/**
 * From the first key on: when what has the focus is taken away, by a list that loads anew or a button that has done its
 * work, the focus goes on to what comes next.
 */
function watch(): void {
  last = document.activeElement as HTMLElement;
  addEventListener('focusin', ({ target }) => (last = target as HTMLElement));
  const changes = new MutationObserver((records) => {
    for (const { target, removedNodes, previousSibling } of records)
      for (const node of removedNodes) gaps.set(node, { parent: target, previous: previousSibling });
    // What was drawn in its place may ask for the focus itself.
    if (last && isGone(last)) setTimeout(goOn);
  });
  changes.observe(document.body, { childList: true, subtree: true, attributeFilter: ['inert'] });
}
addEventListener('keydown', watch, { once: true, capture: true });

function goOn(): void {
  const isLost = document.activeElement === document.body || document.activeElement?.closest('[inert]');
  if (last && isGone(last) && isLost && byKeyboard()) focusNear(last);
}

/** Gives the focus to this, or when it has gone, to the next control in its page, else to the page's title. */
export function focusNear(element: HTMLElement): boolean {
  if (!isGone(element)) {
    element.focus({ preventScroll: true });
    return document.activeElement === element;
  }
  const next = placeOf(element);
  const page = next && (next.from as Element).closest(PAGE);
  if (!page) return false;
  const control = [...page.querySelectorAll<HTMLElement>(CONTROLS)].find(
    (each) => each.tabIndex === 0 && next.isAfter(each) && isSeen(each) && !isGone(each),
  );
  if (control && byKeyboard()) control.focus({ preventScroll: true });
  else focusTitle(page);
  return true;
}

/** Where to go on from something that has gone. */
function placeOf(element: Element): { from: Node; isAfter: (control: Element) => boolean } | undefined {
  // A page or layer that went as a whole leaves the focus to the one under it.
  if (!element.isConnected && element.closest(PAGE)) return undefined;
  let from: Node = element;
  let previous: Node | null = null;
  // What it stood in may have gone after it.
  while (!from.isConnected) {
    const gap = gaps.get(from.getRootNode());
    if (!gap) return undefined;
    from = gap.parent;
    previous = gap.previous;
  }
  // Of pages that are turned, on to the one that has come into sight.
  const turned = (from as Element).closest('[inert]')?.parentElement;
  if (turned) return { from: turned, isAfter: (control) => turned.contains(control) };
  const before = previous?.parentNode === from ? previous : from;
  return {
    from,
    isAfter: (control) =>
      (before.compareDocumentPosition(control) & Node.DOCUMENT_POSITION_FOLLOWING) > 0 &&
      (before === from || !before.contains(control)),
  };
}

/** For when nobody knows where it was. */
export function focusFront(): void {
  const page = [...document.querySelectorAll<HTMLElement>(PAGE)].findLast(isSeen);
  if (page) focusTitle(page);
}

export function focusTitle(page: Element): void {
  const title = [...page.querySelectorAll<HTMLElement>('[role=heading]')].find(isSeen);
  if (!title) return;
  title.tabIndex = -1;
  title.focus({ preventScroll: true });
}

export const isSeen = (element: HTMLElement) => element.checkVisibility({ visibilityProperty: true });
